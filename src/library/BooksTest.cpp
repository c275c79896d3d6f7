#include <filesystem>

#include "engine/data/Format.h"
#include "engine/device/Content.h"
#include "engine/device/ContentTable.h"
#include "engine/device/Files.h"
#include "engine/test/TestApp.h"
#include "library/database/BookEnumerator.h"
#include "library/selection/BookLoaders.h"
#include "literacy/curriculum/Curriculum.h"
#include "literacy/curriculum/Taught.h"
#include "literacy/phonics/PhonicsUtility.h"

namespace Tandrel::Library {

using namespace LibraryBook;

static constexpr auto Bare = &Document::WordStrippingUtility::StripNonAlphabetCharactersAndToLowerCase;
/// The lessons that teach them bring no new spelling by which they could be found.
static const ProgressNumber afterNeighbouringConsonants{6, 6};

/// Reads the app's own books as the library does.
class BooksTest : public TestApp {
 protected:
  /// In the lessons before the one at which a book opens, for it opens as soon as that has begun.
  Taught TaughtBefore(ProgressNumber opening) {
    return Taught::Before(curriculum, {int(opening.level) - 1, int(opening.lesson) - 1});
  }

  static bool IsReadable(const GPCText& word, const Taught& taught) {
    return taught.words.contains(Bare(word.text())) || std::ranges::all_of(word, [&](const GPC& piece) {
             const std::string letters = Bare(piece.grapheme);
             const bool isMark = piece.phoneme == PhonemeKey::NONE && (letters.empty() || letters == "'");
             return isMark || taught.CanRead({letters, piece.phoneme});
           });
  }

  /// Not counting an s at the end, or two words that children know from their first lessons on.
  static bool HasNeighbouringConsonants(const GPCText& word) {
    if (Bare(word.text()) == "and" || Bare(word.text()) == "ant") return false;
    std::string sounds;
    for (const GPC& piece : word) {
      if (piece.phoneme == PhonemeKey::NONE || piece.phoneme == PhonemeKey::MISSING) continue;
      sounds += PhonicsUtility::IsVowel(piece.phoneme) ? 'v' : 'c';
    }
    if (Bare(word.text()).ends_with('s')) sounds.pop_back();
    return sounds.find("cc") != std::string::npos;
  }

  /// Its phrases and words that can't be heard, or the page itself.
  static std::set<std::string> Unrecorded(const Paragraph& page) {
    std::set<std::string> unrecorded;
    for (const auto& [full, split, words] : page.phrases) {
      const bool canStart = split.truncated.audio || split.truncated.text.isEmpty();
      if (!full.audio || !canStart || !split.endWord.audio) unrecorded.insert(full.text.text());
      for (const GPCText& word : words) {
        const std::string text = Bare(word.text());
        if (ContentTable::Current().FileAt("bookwords." + text + ".1.en-GB", ".ogg").empty())
          unrecorded.insert(text);
      }
    }
    if (Books::Present(page.audio).size() != 1) unrecorded.insert("a whole page");
    return unrecorded;
  }

  const Curriculum curriculum{JSONNode::Parse(ReadFile(ContentFile("curriculum/curriculum.json")))};
};

TEST_F(BooksTest, EachCanBeReadWhenItOpensAndLacksNothing) {
  const JSONNode list =
      JSONNode::Parse(ReadFile(ContentTable::Current().FileAt("book-availability_1_en-GB", ".json")));
  size_t listed = 0;
  for (const auto& [opening, keys] : list.members()) {
    const Taught taught = TaughtBefore(ProgressNumber::Parse(opening));
    const bool isEarly = ProgressNumber::Parse(opening) < afterNeighbouringConsonants;
    for (const JSONNode& key : keys.elements()) {
      SCOPED_TRACE(key.text());
      ++listed;
      const auto book = Await(BookSelectionLoader::Fetch(key.text()));
      Await(book->LoadAllAsync());
      EXPECT_TRUE(book->title.coverImage);
      std::set<std::string> untaught, unrecorded, tooHard;
      if (!book->title.audio) unrecorded.insert("the title");
      for (const auto& paragraph : book->paragraphs) {
        unrecorded.merge(Unrecorded(*paragraph));
        ASSERT_TRUE(paragraph->image && paragraph->image->image);
        if (paragraph->assessment)
          EXPECT_TRUE(AssessmentPageEnumeration(*paragraph->assessment, *paragraph->image).isUsable())
              << "A question isn't recorded, or the thing to tap is too small.";
        for (const Phrase& phrase : paragraph->phrases) {
          for (const GPCText& word : phrase.allUniqueWords) {
            const std::string text = Bare(word.text());
            if (!IsReadable(word, taught)) untaught.insert(text);
            if (isEarly && HasNeighbouringConsonants(word) && !taught.words.contains(text))
              tooHard.insert(text);
          }
        }
      }
      const std::set<std::string> none;
      EXPECT_EQ(untaught, none) << "are taught only after the book opens";
      EXPECT_EQ(unrecorded, none) << "have no recording";
      EXPECT_EQ(tooHard, none) << "have two consonant sounds side by side";
    }
  }
  EXPECT_GT(listed, 0u);
  EXPECT_EQ(listed, Await(BookAvailabilityLoader::GetAllBooksInBucket()).size());
}

TEST_F(BooksTest, ASlipIsToldWithItsFileAndPlace) {
  const auto path = [&](const std::string& file) { return folder.path + "/" + file; };
  for (const char* name : {"books", "curriculum", "stories", "stories/drawings"})
    std::filesystem::create_directory(path(name));
  WriteFile(path("drawings.json"), R"({"icons": {"duck": {"body": "<rect width='99' height='99'/>"}}})");
  WriteFile(path("curriculum/curriculum.json"), R"({"levels": [{"type": "Scripted", "lessons": [{}]}]})");
  WriteFile(path("books/pronunciations.txt"),
            "\xEF\xBB\xBF"
            "d-d/u-u1/ck-c\r\n");
  const std::string right = R"({
  "title": "Duck", "writtenBy": "Owl", "blurb": "Quack!", "opensAt": "1-1",
  "cover": {"place": "duck", "things": []},
  "pages": [
    {"reads": ["Duck!"],
     "place": "duck", "things": [{"draw": "duck", "at": [800, 800], "height": 400}],
     "question": {"asks": "Who?", "tap": "duck", "right": "Yes!", "wrong": "No."}}
  ]
})";
  const auto expectAnswer = [&](const std::string& expected) {
    const std::string make = Format("'{0}' '{1}' '{2}' '{3}' 2> '{4}'", ContentFile("make-stories"),
                                    path("drawings.json"), path("books"), path("made"), path("answer"));
    EXPECT_EQ(std::system(make.c_str()) == 0, expected.empty());
    const std::string answer = ReadFile(path("answer"));
    EXPECT_NE(answer.find(expected), std::string::npos) << answer << "in place of: " << expected;
  };
  struct Slip {
    std::string text, slip, answer;
  };
  for (const Slip& it : {Slip{"", "", ""},
                         {"\"Owl\",", "\"Owl\"", "duck.json, line 2: a comma"},
                         {"[]},", "[]}},", "duck.json, line 3: a comma"},
                         {"[]},", "[],", "duck.json, line 4: a comma"},
                         {"Owl", "Zo\xEB", "duck.json, line 2: a letter isn't in UTF-8"},
                         {"Quack!", "Quack!\n", "duck.json, line 3: a text has a tab or a line break"},
                         {right, "", "duck.json is empty"},
                         {"\"Duck\",", "\"Duck\", \"title\": \"\",", "\"title\" stands there twice"},
                         {"question", "qestion", "duck.json: nobody knows \"qestion\""},
                         {"1-1", "1.1", "\"1.1\" is no level and lesson"},
                         {"1-1", "1-2", "\"1-2\" is no level and lesson"},
                         {"Duck!", "Big hen’s!", "lacks big hen's"},
                         {"Duck!", "Duck – duck", "\"Duck – duck\" has \"–\" in the place of a word"},
                         {"Duck!", "Duck\u00A0“duck”…", ""},
                         {"Duck!", "Zoë!", "lacks zoë"},
                         {"\"tap\": \"duck", "\"tap\": \"hen", "about hen, which isn't in the picture"},
                         {"[800", "[8000", "about duck, which lies outside the picture"}}) {
    WriteFile(path("books/duck.json"), it.text.empty() ? right : Replace(right, it.text, it.slip));
    expectAnswer(it.answer);
  }
  WriteFile(path("books/duck.json"), right);
  for (const auto& [file, text, answer] :
       {std::tuple("books/mr.duck.json", right, "mr.duck.json: leave ."),
        {"stories/duck.json", right, "books/duck.json has the name of"},
        {"stories/drawings/duck.svg", "<svg></svg>", "the drawing duck lacks viewBox"},
        {"stories/drawings/duck.svg", "\xFF\xD8\xFF\xE0 a photo", "duck.svg is no SVG drawing"},
        {"stories/drawings/duck.svg", "<svg><image x='1' xlink:href='us.jpg'/></svg>",
         "duck.svg only links to us.jpg"},
        {"stories/drawings/duck.svg",
         R"(<svg viewBox="0 0 9 9" xmlns:own="own"><own:mark/><circle r="9"/></svg>)", ""}}) {
    WriteFile(path(file), text);
    expectAnswer(answer);
    std::filesystem::remove(path(file));
  }
}

}  // namespace Tandrel::Library
