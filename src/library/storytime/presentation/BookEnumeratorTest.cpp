#include "library/storytime/presentation/BookEnumerator.h"

#include <filesystem>

#include "app-frame/catalogue/AssetCatalogue.h"
#include "engine/data/Text.h"
#include "engine/device/Content.h"
#include "engine/device/Files.h"
#include "engine/test/TestApp.h"
#include "library/storytime/presentation/BookSelectionLoader.h"

namespace Tandrel::StoryTimeZone {

using namespace Document;

/// Writes books in which one letter stands for each kind of paragraph, and serves their assets from a folder.
class BookEnumeratorTest : public TestApp {
 protected:
  BookEnumeratorTest() {
    const ConfigOf<AudioCat> audio;
    const ConfigOf<ImageCat> images;
    audio->baseUrl = images->baseUrl = "file://" + folder.path + "/";
    audio->audioRequestEndpoint = "[audio_key].ogg";
    images->imageRequestEndpoint = "[image_key].png";
    WriteFile(folder.path + "/book.clip.1.ogg", ReadFile(ContentFile("sounds/phonemes.s.1.ogg")));
    for (const char* name : {"cover", "0", "1", "2"})
      WriteFile(folder.path + "/book." + name + ".1.png", ReadFile(ContentFile("pictures/cat.png")));
  }

  static ParagraphElement Paragraph(char kind, size_t index) {
    const AssetKey clip{"book", "clip", 1};
    ParagraphElement paragraph;
    if (kind != 's') paragraph.audioKey = clip;
    if (kind == 'n' || kind == 's') return paragraph;
    ImageElement& image = paragraph.CreateImage();
    if (kind != 'm') image.imageKey = {"book", std::to_string(index), 1};
    image.shapes = {{"hat", {{0, 0}, {9, 0}, {0, 9}}}, {"line", {{0, 0}, {9, 0}}}};
    if (kind == 'd') image.shapes[1].name = "hat";
    if (kind == 'p') return paragraph;
    AssessmentElement& asked = *paragraph.CreateAssessment();
    asked.shape = kind == 'l' ? "line" : kind == 'o' ? "owl" : "hat";
    asked.question.audioKey = asked.correct.audioKey = clip;
    if (kind != 'c') asked.incorrect.audioKey = clip;
    return paragraph;
  }

  static std::shared_ptr<BookDocument> Write(const std::vector<std::string>& sessions) {
    auto document = std::make_shared<BookDocument>();
    document->cover.imageKey = {"book", "cover", 1};
    for (const std::string& kinds : sessions) {
      SessionElement& session = document->content.sessions.emplace_back();
      for (size_t i = 0; i < kinds.size(); ++i) session.paragraphs.push_back(Paragraph(kinds[i], i));
    }
    return document;
  }

  std::shared_ptr<Book> Load(const std::shared_ptr<BookDocument>& document) {
    const auto book = std::make_shared<Book>(document);
    Await(book->LoadAllAsync());
    return book;
  }

  /// The name of the page's picture, followed by "!" for a narration or "?" for a question.
  static std::string Tell(const PageRef& page) {
    const auto media = std::dynamic_pointer_cast<const MediaPageEnumeration>(page);
    const PictureRef picture =
        media ? media->image : std::dynamic_pointer_cast<const AssessmentPageEnumeration>(page)->image;
    const std::string name =
        picture ? std::filesystem::path(picture->name).stem().stem().extension().string().substr(1) : "-";
    return name + (!media ? "?" : media->audios.empty() ? "" : "!");
  }

  static std::string ReadOn(BookEnumerator& pages) {
    std::vector<std::string> told;
    while (pages.MoveNext()) told.push_back(Tell(pages.Current()));
    return Join(told, " ");
  }
};

TEST_F(BookEnumeratorTest, EachKindOfParagraphHasItsPages) {
  const std::vector<std::pair<std::vector<std::string>, std::string>> books{
      {{}, "cover"},
      {{""}, "cover"},
      {{"qn"}, "cover 0! 0? 0!"},
      {{"nps"}, "cover cover! 1! 1 1"},   // a picture is borrowed only from an earlier page
      {{"pmn"}, "cover 0! 0 -! 0!"},      // a lost picture is neither asked about nor borrowed
      {{"clo"}, "cover 0! 0 1! 1 2! 2"},  // a clip, an area or the shape is missing: nothing is asked
      {{"p", "qq"}, "cover 0! 0"},
  };
  for (const auto& [sessions, expected] : books) {
    BookEnumerator pages(Load(Write(sessions)));
    EXPECT_EQ(ReadOn(pages), expected);
    EXPECT_TRUE(pages.Current());
  }
}

TEST_F(BookEnumeratorTest, JumpsToAParagraphThatThereIs) {
  BookEnumerator pages(Load(Write({"qpn", ""})));
  for (const auto& [index, expected] :
       std::vector<std::pair<int, std::string>>{{-5, "0? 1! 1 1!"}, {1, "1 1!"}, {99, ""}}) {
    pages.MoveTo(index);
    EXPECT_EQ(pages.paragraphIndex(), std::clamp(index, 0, 2));
    EXPECT_EQ(ReadOn(pages), expected);
  }
  pages.sessionIndex = 1;
  pages.MoveTo(2);
  EXPECT_EQ(Tell(pages.Current()), "cover");
  EXPECT_EQ(ReadOn(pages), "");  // it stays in its session
}

TEST_F(BookEnumeratorTest, GoesOnWithoutAnyPicture) {
  EXPECT_THROW(BookEnumerator(nullptr), NullReferenceError);
  const auto document = Write({"n"});
  document->cover.imageKey = {};
  BookEnumerator pages(Load(document));
  EXPECT_EQ(ReadOn(pages), "- -!");
}

TEST_F(BookEnumeratorTest, ABookThatFailedLoadsAgain) {
  const auto document = Write({"pd"});  // two shapes of one name
  const auto book = std::make_shared<Book>(document);
  const size_t before = assets().all().size();
  EXPECT_THROW(Await(book->LoadAllAsync()), LoadingFailedException);
  EXPECT_EQ(assets().all().size(), before);

  document->content = Write({"pq"})->content;
  const Task<> first = book->LoadAllAsync(), second = book->LoadAllAsync();
  Await(first);
  Await(second);
  EXPECT_EQ(assets().all().size(), before + 5);  // each recording once
}

TEST_F(BookEnumeratorTest, TheLoaderHoldsTheBookThatIsSelected) {
  const auto loader = MakeAsset<BookSelectionLoader>("loader");
  EXPECT_THROW(Await(loader->LoadAsync()), InvalidOperationError);
  loader->bookSelection = "hat";
  EXPECT_THROW(Await(loader->LoadAsync()), LoadingFailedException);  // no bucket
  loader->bucketRerouter = MakeAsset<BucketRerouter>("buckets");
  loader->bucketRerouter->productionSigner = MakeAsset<BucketWithJsonKey>("bucket");
  loader->bucketRerouter->productionSigner->folder = folder.path;
  EXPECT_ANY_THROW(Await(loader->LoadAsync()));  // no such book
  for (const char* name : {"hat", "owl"})
    WriteFile(folder.path + "/" + name, Write({"p"})->ToXDocument().ToXMLText());

  const Task<> left = loader->LoadFullContentAsync();
  loader->bookSelection = "owl";
  Await(left);
  EXPECT_FALSE(loader->hasLoaded());

  const Task<> first = loader->LoadFullContentAsync(), second = loader->LoadFullContentAsync();
  Await(first);
  const std::shared_ptr<Book> book = loader->book();
  Await(second);
  Await(loader->LoadAsync());
  EXPECT_EQ(loader->book(), book);
  EXPECT_EQ(book->sessions().size(), 1);
  loader->Reset();
  Await(loader->LoadAsync());
  EXPECT_NE(loader->book(), book);
}

}  // namespace Tandrel::StoryTimeZone
