#include "engine/data/Format.h"
#include "engine/data/JSONNode.h"
#include "engine/device/Settings.h"
#include "engine/test/TestApp.h"
#include "engine/test/TestServer.h"
#include "library/database/BookAvailability.h"
#include "library/database/BookEnumerator.h"
#include "library/test/BookText.h"

namespace TandrelDatabase::LibraryBook {

using namespace BookText;
using Loader = Document::BookDocumentSaveLoadUtility;

class LibraryBookTest : public TestApp {
 protected:
  static std::shared_ptr<Book> Unloaded(const std::string& paragraphs) {
    return std::make_shared<Book>(Loader::Load(BookOf(paragraphs)));
  }
  std::shared_ptr<Book> Loaded(const std::string& paragraphs) {
    const auto book = Unloaded(paragraphs);
    Await(book->LoadAllAsync());
    return book;
  }
};

TEST_F(LibraryBookTest, AParagraphOnThisDeviceTakesOneFrame) {
  const auto book = Unloaded(ParagraphOf({"cat", "a cat"}, question));
  book->LoadParagraphAtIndexAsync(0);
  app.Frame();
  EXPECT_TRUE(book->IsLoaded(0));
}

TEST_F(LibraryBookTest, ACatalogueThatHangsIsWaitedForOnlyOnce) {
  TestServer server;
  const std::string recording = "/sounds/" + AssetKey().ToString() + ".ogg";
  server.Serve(recording, {.status = 504});
  Settings::Set("asset-catalogue-address", server.Address("/"));
  const auto book = Unloaded(ParagraphOf({"cat"}) + ParagraphOf({"cat"}));
  const Task<> loading = book->LoadParagraphAtIndexAsync(0);
  app.Frame(20);
  Await(loading);
  EXPECT_EQ(server.requests().size(), 1u);

  server.Serve(recording, {.status = 404});
  app.Frame(61);
  Await(book->LoadParagraphAtIndexAsync(1));
  EXPECT_EQ(server.requests().size(), 4u);
}

TEST_F(LibraryBookTest, OnlyAWholeBookIsRead) {
  const std::string text = BookOf(ParagraphOf({" a  b ", "Hello"}, question));
  const auto document = Loader::Load(text);
  EXPECT_EQ(document->metadata.uniqueId(), "ab");
  EXPECT_EQ(document->cover.bookTitle.ToString(), "Cat by Ann, illustrated by Bo");
  const auto& phrases = document->content.paragraphs[0].phrases;
  EXPECT_EQ(phrases[0].splitPhrase().truncated.text + "|" + phrases[0].splitPhrase().endWord.text, "a |b");
  EXPECT_EQ(phrases[1].splitPhrase().truncated.text + "|" + phrases[1].splitPhrase().endWord.text, "|Hello");

  EXPECT_THROW(Loader::Load("   "), ArgumentError);
  for (const auto& [good, bad] : {std::pair("<book>", "<book xmlns=\"urn:x\">"),
                                  {"<illustratedBy>Bo</illustratedBy>", ""},
                                  {"endWordAudioKey", "other"},
                                  {"-7e2", "1,5"},
                                  {" code=\"en-GB\"", ""},
                                  {"lexicon>", "words>"}}) {
    EXPECT_THROW(Loader::Load(Replace(text, good, bad)), InvalidDataError) << good;
  }
}

TEST_F(LibraryBookTest, WordsKeepTheirCapitalsAndPunctuation) {
  const auto document = Loader::Load(BookOf(""));
  const auto& south = document->lexicon.GetDialect("en-GB-south");
  for (const auto& [word, sounds] : {std::pair("“Cat,", "“/C-c/a-a1/t-t/,"),
                                     {"bath", "b-b/a-a3/th-th"},
                                     {"Can’t", "C-c/a-a3/n-n/'/t-t"},
                                     {"cat-flap", "c-c/a-a1/t-t/‑/flap"},
                                     {"hm", ""},
                                     {"zog", ""}}) {
    EXPECT_EQ(south.TryGetPronunciation(word).value_or(GPCText()).ToString(), sounds);
  }
  EXPECT_EQ(document->lexicon.GetDialect("en-US").TryGetPronunciation("bath")->ToString(), "b-b/a-a1/th-th");
  EXPECT_THROW(south.TryGetPronunciation("Broken"), OutOfRangeError);
  const auto twice = Loader::Load(Replace(BookOf(""), ">broken<", ">cat<"));
  EXPECT_THROW(twice->lexicon.mainDialect->TryGetPronunciation("bath"), DuplicateKeyError);
}

TEST_F(LibraryBookTest, ParagraphsAreLoadedAroundAPlace) {
  const std::string two = ParagraphOf({"Cat zog cat  zog", "cat"});
  const auto book = Unloaded(two + ParagraphOf({"Broken"}) + two + two + two);
  const auto slots = [&] {
    std::string filled;
    for (const auto& paragraph : book->paragraphs) filled += paragraph ? 'x' : '.';
    return filled;
  };
  std::string steps;
  Await(book->LoadSucceedingParagraphsAsync(
      3, 2, [&](int step, int total) { steps += Format("{0}/{1} ", step, total); }));
  EXPECT_EQ(steps + slots(), "1/2 2/2 ....x");
  EXPECT_THROW(Await(book->LoadPrecedingParagraphsAsync(3, 3)), Books::LoadingFailedException);
  EXPECT_EQ(slots(), "..x.x");
  Await(book->LoadParagraphAtIndexAsync(-3));
  EXPECT_EQ(slots(), "x.x.x");

  const auto& words = book->paragraphs[0]->phrases[0].allUniqueWords;
  ASSERT_EQ(words.size(), 3u);
  EXPECT_EQ(words[1][2], (GPC{"g", PhonemeKey::MISSING}));
}

TEST_F(LibraryBookTest, EachPresentationCutsItsOwnPagesAndComesBackThroughTheSame) {
  const auto book =
      Loaded(ParagraphOf({"a cat a", "bath"}, question) + ParagraphOf({}) + ParagraphOf({"cat"}, picture) +
             ParagraphOf({"cat"}, Replace(question, "name=\"cat\"", "name=\"dog\"")));
  // Each page is a letter: Word, Paragraph, Line (a phrase), Hybrid, Media or Question.
  for (const auto& [type, expected] : {std::pair(PresentationType::NormalFlow1Book, "MWWLWLQWLMWLM"),
                                       {PresentationType::NormalFlow2Book, "MLLPQLMLM"},
                                       {PresentationType::NormalFlow3Book, "MPQPMPM"},
                                       {PresentationType::AudioBook, "MMQMMMMM"},
                                       {PresentationType::HybridBook, "MHHQHMHM"}}) {
    BookEnumerator pages(book, type);
    std::vector<PageRef> seen;
    std::string kinds;
    while (pages.MoveNext()) kinds += "WPLHMQ"[int(seen.emplace_back(pages.Current())->baseType)];
    EXPECT_EQ(kinds, expected);
    for (seen.pop_back(); pages.MovePrevious(); seen.pop_back())
      ASSERT_EQ(pages.Current(), seen.back()) << expected;
    EXPECT_TRUE(seen.empty() && pages.isTitlePage());
  }
  BookEnumerator heard(book, PresentationType::AudioBook);
  heard.MoveTo(1);
  EXPECT_EQ(heard.Current()->Details(), book->paragraphs[0]->image->image->name);
  heard.MoveToEnd();
  EXPECT_EQ(heard.paragraphIndex(), 3);
  heard.Reset();
  EXPECT_TRUE(heard.MoveNext() && heard.isTitlePage());

  BookEnumerator empty(Loaded(""), PresentationType::HybridBook);
  empty.MoveTo(4);
  EXPECT_TRUE(empty.isTitlePage() && !empty.HasNext());
}

TEST(BookAvailabilityTest, BooksOpenInTheOrderOfTheirLessons) {
  const BookAvailability list(R"({"2-0": ["c"], "01-3": ["a"], "1-10": ["b", "a"], "1-4": null})");
  EXPECT_EQ(Join(list.GetAvailableBookKeysForWeek({1, 9}), ""), "a");
  EXPECT_EQ(Join(list.GetAvailableBookKeysForWeek({2, 0}), ""), "abac");
  EXPECT_EQ(JSONNode::Parse(list.ToJSON()).ToJSONText(),
            R"({"2-0":["c"],"1-3":["a"],"1-10":["b","a"],"1-4":[]})");
  for (const char* text : {"null", "[]", "{"}) EXPECT_THROW(BookAvailability{text}, ArgumentError) << text;
}

TEST(BookAvailabilityTest, ALessonThatCannotBeMadeOutHidesNoOtherBooks) {
  for (const char* slip : {R"("3.1": ["x"])", R"("1-1": "x")", R"("1-1": [{}])", R"("01-2": ["x"])"}) {
    const BookAvailability list(R"({"1-2": ["a"], )" + std::string(slip) + R"(, "1-3": ["b"]})");
    EXPECT_EQ(Join(list.GetAvailableBookKeysForWeek({9, 9}), ""), "ab") << slip;
  }
}

}  // namespace TandrelDatabase::LibraryBook
