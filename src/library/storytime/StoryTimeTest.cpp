#include <chrono>

#include "app-frame/audio/AudioSwitch.h"
#include "app-frame/audio/LoadableVOXAudioEvent.h"
#include "app-frame/catalogue/AssetCatalogue.h"
#include "engine/data/Text.h"
#include "engine/device/Files.h"
#include "engine/drawing/Units.h"
#include "engine/test/Finger.h"
#include "engine/test/TestApp.h"
#include "engine/ui/Button.h"
#include "engine/web/Web.h"
#include "library/storytime/StoryShelf.h"
#include "library/storytime/presentation/PresentationPage.h"
#include "library/test/BookText.h"
#include "progress/LearnerRecord.h"

namespace Tandrel::StoryTimeZone {

class StoryTimeTest : public TestApp {
 protected:
  StoryTimeTest() { Shelve({"a story"}); }

  /// Puts stories of three paragraphs on the shelf, the last of which ends with a question.
  void Shelve(const std::vector<std::string>& names) {
    using namespace TandrelDatabase::BookText;
    const std::string story = BookOf("<session>" + ParagraphOf({}, picture) + ParagraphOf({}) +
                                     ParagraphOf({}, question) + "</session>");
    for (const std::string& name : names)
      WriteFile(stories.path + "/" + name,
                Replace(story, R"(audioKey="")", R"(audioKey="library.welcome.1")"));
    storyBucket->GetValue()->folder = stories.path;
  }

  /// Runs frames until `found` returns something, and returns that.
  template <class Found>
  auto Await(Found found) {
    for (int frame = 0; frame < 60 * 60; ++frame) {
      if (auto there = found()) return there;
      Web::ReceiveAll();
      app.Frame();
    }
    throw InvalidOperationError("Nothing happens any more");
  }

  void OpenStory() {
    Play("StoryShelf");
    Run(.4f);  // a press that came sooner would belong to a double click
    Finger::Tap(*Await([] { return FindAny<StoryShelf>()->covers->GetBelow<Button>(); }));
  }

  void GoBackToTheShelf() {
    Finger::Tap(*Await([]() -> Ref<Button> {
      for (const Ref<Button>& button : FindAll<Button>()) {
        if (button->label && button->object().activeInHierarchy()) return button;
      }
      return {};
    }));
    app.Frame();
    EXPECT_TRUE(app.scenes.Find("StoryShelf"));
  }

  /// Plays the story to its end and answers how many pages it had and how often a question was asked.
  std::pair<int, int> ReadToTheEnd() {
    int pages = 0, answers = 0;
    Ref<PresentationPage> page;
    for (int frame = 0; app.scenes.Find("StoryTime") || !page.wasSet(); ++frame) {
      if (frame == 10 * 60 * 60) throw InvalidOperationError("The story has no end");
      app.Frame();
      const Ref<PresentationPage> now = FindAny<PresentationPage>();
      if (now && !(now == page)) ++pages;
      if (now) page = now;
      const Ref<InteractiveImage> image = FindAny<InteractiveImage>();
      if (!image) continue;
      const Vec2 right = image->GetShapeCenter() / canvasUnitsPerFieldUnit;
      if (!image->enabled()) {
        Finger::Tap(right);  // ignored while a voice line plays
        continue;
      }
      EXPECT_GT(Length(right), 1);
      Finger::Tap(answers++ % 2 ? right : Vec2(right.x > 0 ? -7 : 7, -4));
    }
    return {pages, answers};
  }

  const TemporaryFolder stories;
};

TEST_F(StoryTimeTest, AChildHearsAWholeStoryAndAnswersItsQuestions) {
  OpenStory();
  const auto heard = ReadToTheEnd();
  EXPECT_EQ(heard.first, 6) << "the title, three paragraphs, a picture and a question";
  EXPECT_EQ(heard.second, 2) << "the question was asked again after the wrong tap";
  EXPECT_EQ(storyParagraph->value(), -1);
  app.Frame();
  EXPECT_TRUE(FindVoice("storytime.another.1")->isPlaying());

  const size_t kept = assets().all().size();
  VOXSwitch->value(false);
  OpenStory();
  EXPECT_EQ(ReadToTheEnd(), heard);
  EXPECT_EQ(assets().all().size(), kept);  // the shelf has released its covers' recordings
}

TEST_F(StoryTimeTest, ComesBackToTheParagraphThatWasLeft) {
  OpenStory();
  Await([] { return storyParagraph->value() == 2; });
  const std::string story = storySelection->value();
  Play("StoryShelf");
  EXPECT_FALSE(FindVoice("storytime.another.1")->isPlaying()) << "none has been heard to its end";
  storySelection->value(story);
  Play("StoryTime");
  Await([] { return FindAny<PresentationPage>(); });
  EXPECT_EQ(storyParagraph->value(), 2);
}

TEST_F(StoryTimeTest, AnotherChildIsGreetedAnewAndHearsTheStoryFromItsStart) {
  int learner = 1;
  LearnerRecord::Subscribe([&] { return LearnerRecord{learner}; });
  for (; learner <= 2; ++learner) {
    OpenStory();
    EXPECT_TRUE(FindVoice("storytime.welcome.1")->isPlaying());
    Await([] { return FindAny<PresentationPage>(); });
    EXPECT_EQ(storyParagraph->value(), -1);
    Await([] { return storyParagraph->value() == 2; });
  }
}

TEST_F(StoryTimeTest, OnlyThePictureItselfTakesTaps) {
  Play([](Scene& scene) { scene.Add<Screen>()->Size(800, 800).Add<InteractiveImage>(); });
  const auto image = FindAny<InteractiveImage>();
  const auto wide = std::make_shared<Picture>(*FindPicture("cat"));
  wide->area = Rect::Around({128, 64}, {256, 128});
  wide->outline = {{{192, 0}, {256, 0}, {256, 128}, {192, 128}}};  // its last quarter
  image->SetSprite(wide);
  EXPECT_EQ(image->GetShapeCenter(), Vec2(300, 0));

  std::string taps;
  image->onClickIsInsideShape += [&](bool isInside) { taps += isInside ? "yes " : "no "; };
  for (const Vec2 place : {Vec2(3, 1.5f), Vec2(1.5f, 0), Vec2(3, 3), Vec2(0, -3)}) Finger::Tap(place);
  EXPECT_EQ(taps, "yes no ");
}

TEST_F(StoryTimeTest, ALostStoryLeadsBackToTheShelf) {
  storySelection->value("lost");
  Play("StoryTime");
  GoBackToTheShelf();
  TakeErrors();
}

TEST_F(StoryTimeTest, AStoryWhosePicturesAndVoicesAreAwayOpensOnceTheyAreBack) {
  const ConfigOf<ImageCat> pictures;
  const ConfigOf<AudioCat> recordings;
  const std::string address = std::exchange(pictures->baseUrl, "file:///nowhere/");
  recordings->baseUrl = pictures->baseUrl;
  OpenStory();
  GoBackToTheShelf();

  pictures->baseUrl = address;
  OpenStory();
  Await([] { return FindAny<MediaPresentationPage>(); });
  recordings->baseUrl = address;
  OpenStory();
  EXPECT_TRUE(Await([] { return storyLoader->book() ? storyLoader->book()->title().audio : nullptr; }));
}

TEST_F(StoryTimeTest, TheShelfHasAPageForEachThreeStories) {
  Shelve({"b", "c", "d", "e"});
  const auto shown = [] {
    std::string shown;
    for (const auto& cover : FindAny<StoryShelf>()->covers->object().children())
      shown += cover->activeSelf() ? 'x' : '.';
    return shown;
  };
  Play("StoryShelf");
  Await([&] { return shown().size() == 5; });
  EXPECT_EQ(shown(), "xxx..");
  Finger::Tap(*Finger::Find("Further"));
  EXPECT_EQ(shown(), "...xx");
  storySelection->value("e");
  Play("StoryShelf");
  Run(.4f);
  EXPECT_EQ(shown(), "...xx") << "the child finds the page that was left";
  Finger::Tap(*Finger::Find("Further"));
  EXPECT_EQ(shown(), "xxx..");
}

}  // namespace Tandrel::StoryTimeZone
