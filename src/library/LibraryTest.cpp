#include <filesystem>

#include "app-frame/audio/AudioChannel.h"
#include "app-frame/audio/LoadableVOXAudioEvent.h"
#include "app-frame/catalogue/AssetCatalogue.h"
#include "app-frame/windows/LoadingModalWindow.h"
#include "backend/test/BackEndTest.h"
#include "engine/core/Time.h"
#include "engine/data/Format.h"
#include "engine/device/Files.h"
#include "engine/drawing/Units.h"
#include "engine/drawing/View.h"
#include "engine/test/Finger.h"
#include "engine/ui/ScrollView.h"
#include "engine/web/Web.h"
#include "library/presentation/BookPresentationManager.h"
#include "library/selection/BookLoaders.h"
#include "library/selection/BookShelf.h"
#include "library/selection/LearnerProgressNumberForLibrary.h"
#include "library/selection/LibraryAssessor.h"
#include "library/selection/LibraryHacks.h"
#include "library/selection/LibraryLogger.h"
#include "library/test/BookText.h"
#include "literacy/lumaglyph/Lumaglyph.h"
#include "progress/DebugLessonPanelController.h"
#include "progress/LessonPosition.h"
#include "progress/LibrarySessionData.h"
#include "progress/LibraryVariables.h"
#include "progress/SessionData.h"

namespace Tandrel::Library {

using namespace BookText;
using namespace LibraryVariables;
using namespace std::chrono_literals;
using Flow = BookSelectionFlow;

class LibraryTest : public TestApp {
 protected:
  /// Runs frames until the condition holds. Files and requests take no game time.
  void Until(const std::function<bool()>& holds) {
    for (int step = 0; step < 4000; ++step) {
      if (holds()) return;
      Web::ReceiveAll();
      app.Frame();
    }
    throw InvalidOperationError("Nothing happens any more");
  }
  static bool IsAt(Ref<Link> Flow::* state) {
    return FindAny<Flow>() && ((*FindAny<Flow>()).*state)->isCurrent();
  }
  void Reach(Ref<Link> Flow::* state) {
    Until([=] { return IsAt(state); });
  }

  static Ref<Button> Offered(const std::string& name) {
    for (const Ref<Button>& button : FindAll<Button>()) {
      if (button->object().name() == name && button->isActiveAndEnabled() && button->interactable())
        return button;
    }
    return {};
  }
  void Tap(const std::string& name) {
    Until([&] {
      const auto window = FindAny<LoadingModalWindow>();
      return Offered(name) && !(window && window->object().activeInHierarchy());
    });
    app.Frame();
    Finger::Tap(*Offered(name));
  }

  void OpenBook() {
    Play("Library");
    Tap("Go on");
    if (remainingReadingTime->value() <= 0) Tap("3 minutes");
    Until([] { return bool(FindAny<PresentationPage>()); });
    Run(.4f);  // a press that came sooner would belong to a double click
  }
  /// Answers a question wrongly first.
  void TurnPage() {
    if (const auto image = FindAny<InteractiveImage>()) {
      for (const bool isRight : {false, true}) {
        Until([&] { return image->enabled(); });
        EXPECT_FALSE(Offered("Next page"));
        Finger::Tap(isRight ? image->GetShapeCenter() / canvasUnitsPerFieldUnit : Vec2(6, 3));
        EXPECT_EQ(FindAny<PictureQuestion>()->pointer->activeInHierarchy(), !isRight);
      }
    }
    const auto page = FindAny<PresentationPage>();
    Tap("Next page");
    Until([&] { return !page; });
  }
  /// Returns the paragraph index of each page that was shown.
  std::string ReadToTheEnd() {
    std::string paragraphs;
    for (; FindAny<PresentationPage>(); TurnPage())
      paragraphs += paragraphIndex->value() < 0 ? "T" : ToText(paragraphIndex->value());
    return paragraphs;
  }
  void Rate() {
    Reach(&Flow::postPresentationScreen);
    Run(6);
    Tap("4 stars");
    Until([&] { return bool(app.scenes.Find("ShipDashboard")); });
  }

  struct StockedBook {
    std::string key, text, opensAt = "0-0";
  };
  /// Serves these books from a bucket of the test's own. One without a text can't be loaded.
  void Stock(const std::vector<StockedBook>& books) {
    libraryBucketSigner->GetValue()->folder = bucket.path;
    JSONNode list = JSONNode::Object();
    for (const auto& [key, text, opensAt] : books) {
      JSONNode keys = list[opensAt];
      list.Set(opensAt, keys.Add(key));
      if (!text.empty()) WriteFile(bucket.path + "/" + key, text);
    }
    WriteFile(bucket.path + "/" + BookAvailabilityLoader::GetBookAvailabilityFileName(), list.ToJSONText());
  }
  /// Four books that open one after another.
  void StockShelf() {
    Stock({{"a.xml", threeParagraphs, "2-1"},
           {"b.xml", threeParagraphs, "2-5"},
           {"c.xml", threeParagraphs, "3-6"},
           {"d.xml", threeParagraphs, "4-3"}});
  }
  static void HasComeTo(int level, int lesson) {
    lessonSessionData->CreateDummySessionIfNull();
    lessonSessionData->session->lastCompletedLessonActivity = {level - 1, lesson - 1, 0};
  }
  static LibraryProgress::Session& session() { return librarySessionData->loadedSession(); }

  TemporaryFolder bucket;
  const std::string threeParagraphs =
      BookOf(ParagraphOf({"cat"}) + ParagraphOf({"a cat"}) + ParagraphOf({"bath"}, question));
};

TEST_F(LibraryTest, ALearnerReadsABookAndTheBackEndHearsOfIt) {
  TestBackEnd backEnd;
  const Family family = backEnd.SignInFamily({"Amira"});
  StockShelf();
  backEnd.Choose(family.learners[0]);
  Play("Library");
  Reach(&Flow::unavailableScreen);

  HasComeTo(3, 1);
  OpenBook();
  EXPECT_EQ(bookSelection->value(), "b.xml");
  EXPECT_FALSE(Offered("Previous page"));
  EXPECT_EQ(ReadToTheEnd(), "T0122");
  Reach(&Flow::postPresentationScreen);
  EXPECT_FALSE(session().hasCurrentBookProgress()) << "the app may be closed before the book has its stars";
  Rate();
  TestBackEnd::Settle();
  const LibraryProgress::Session stored(backEnd.Stored(family, family.learners[0])["library_data"]);
  EXPECT_EQ(stored.bookSession.At("b.xml").lastFeedbackValue, 4);
  EXPECT_EQ(stored.bookSession.At("b.xml").readCount, 1);

  backEnd.Stop();  // the library opens without the back end
  OpenBook();
  EXPECT_EQ(bookSelection->value(), "a.xml");
}

TEST_F(LibraryTest, ThePlaceIsSavedWhileAChildReadsAndIsThatChildsAlone) {
  TestBackEnd backEnd;
  const Family family = backEnd.SignInFamily({"Amira", "Ben"});
  Stock({{"a.xml", threeParagraphs}});
  const auto storedPlace = [&](int child) {
    TestBackEnd::Settle();
    return backEnd.Stored(family,
                          family.learners[child])["library_data"]["current_book_progress"]["paragraph_index"];
  };
  backEnd.Choose(family.learners[0]);
  OpenBook();
  app.TellPause(true);
  app.TellPause(false);
  EXPECT_EQ(storedPlace(0), JSONNode(-1));
  while (paragraphIndex->value() < 1) TurnPage();
  EXPECT_EQ(storedPlace(0), JSONNode(1));
  const DateTime evening = session().lastSessionTimestamp;
  WallClock::Set((evening + std::chrono::hours(12)).ticks());
  app.TellPause(true);
  app.TellPause(false);
  EXPECT_EQ(session().lastSessionTimestamp, evening) << "it has slept since";

  Play("ShipDashboard");
  backEnd.Choose(family.learners[1]);
  OpenBook();
  EXPECT_EQ(paragraphIndex->value(), -1);
  EXPECT_NE(storedPlace(1), JSONNode(-1));
  app.TellFocus(false);
  EXPECT_EQ(storedPlace(1), JSONNode(-1));

  Play("ShipDashboard");
  backEnd.Choose(family.learners[0]);
  remainingReadingTime->value(100);
  OpenBook();
  EXPECT_EQ(paragraphIndex->value(), 1);
  EXPECT_GT(session().lastSessionTimestamp, evening) << "a child reads again";
}

TEST_F(LibraryTest, ABookOpensWhereAnotherDeviceHasLeftIt) {
  TestBackEnd backEnd;
  const Family family = backEnd.SignInFamily({"Amira"});
  Stock({{"a.xml", threeParagraphs}});
  backEnd.Choose(family.learners[0]);
  remainingReadingTime->value(100);
  Play("Library");
  Reach(&Flow::selectionScreen);

  LibraryProgress::Session elsewhere = session();
  elsewhere.BookPutOnHold("a.xml", PresentationType::NormalFlow2Book, 1);
  backEnd.Ask(family, "PATCH", Format("learners/{0}", family.learners[0]),
              JSONNode().Set("library_data", elsewhere.ToJSON()));
  Tap("Go on");
  Reach(&Flow::bookStart);
  TestBackEnd::Settle();
  Tap("Go on");
  Until([] { return bool(FindAny<PresentationPage>()); });
  EXPECT_EQ(paragraphIndex->value(), 1);
}

TEST_F(LibraryTest, ABookThatWasPutDownOpensAtItsPlaceUntilTheTimeIsUp) {
  Stock({{"a.xml", threeParagraphs}});
  OpenBook();
  TurnPage();
  TurnPage();
  Tap("Close book");
  Reach(&Flow::timeoutUnfinishedScreen);
  EXPECT_TRUE(FindVoice("library.keptplace.1")->isPlaying());
  const float left = remainingReadingTime->value();
  EXPECT_TRUE(left > 160 && left < 180) << left;

  HasComeTo(7, 1);  // the book on hold keeps its presentation too
  bookSelectionLoader->Reset();
  OpenBook();
  EXPECT_EQ(paragraphIndex->value(), 1);
  EXPECT_TRUE(FindAny<NormalPhrasePresentationPage>());
  Tap("Previous page");
  Until([] { return paragraphIndex->value() == 0; });

  for (const auto state : {LibraryTimer::State::GracePeriod, LibraryTimer::State::Completed}) {
    EXPECT_TRUE(IsAt(&Flow::bookStart));
    FindAny<LibraryTimer>()->Set(.1f);
    Until([=] { return FindAny<LibraryTimer>()->state() == state; });
  }
  Reach(&Flow::timeoutUnfinishedScreen);
  EXPECT_EQ(session().currentBookProgress->paragraphIndex, 0);
  Play("Library");
  Reach(&Flow::cooldownScreen);
  FindAny<LibraryHacks>()->FastForwardCooldown();
  Run(29);
  EXPECT_TRUE(IsAt(&Flow::cooldownScreen));
  Reach(&Flow::selectionScreen);
  Tap("Stories");
  Until([&] { return bool(app.scenes.Find("StoryShelf")); });
}

TEST_F(LibraryTest, ABookThatIsClosedJustAsItsLastPageIsTurnedKeepsItsPlace) {
  Stock({{"a.xml", BookOf(ParagraphOf({"cat"}))}});
  OpenBook();
  TurnPage();
  Until([] { return bool(Offered("Next page")); });
  Offered("Close book")->Click();
  Offered("Next page")->Click();
  Reach(&Flow::timeoutUnfinishedScreen);
  EXPECT_EQ(session().currentBookProgress->paragraphIndex, 0);
}

TEST_F(LibraryTest, TheGreetingIsHeardOutOnceAndHoldsNobodyUpWhenItIsSaidAgain) {
  const auto isGreeting = [] { return AudioChannel::GetVOXAudioSource()->isPlaying(); };
  Play("Library");
  Until(isGreeting);
  Run(.1f);
  EXPECT_FALSE(Offered("Go on"));
  Until([&] { return !isGreeting(); });
  Until(isGreeting);
  Run(.1f);
  EXPECT_TRUE(Offered("Go on"));
}

TEST_F(LibraryTest, TheTimeStandsStillOnceTheBookIsFinished) {
  Stock({{"a.xml", BookOf("")}});
  OpenBook();
  Until([] { return bool(Offered("Next page")); });
  FindAny<LibraryTimer>()->Set(2);
  TurnPage();
  Run(3);
  EXPECT_EQ(FindAny<LibraryTimer>()->state(), LibraryTimer::State::MainDuration);
  EXPECT_GT(remainingReadingTime->value(), 1);
}

TEST_F(LibraryTest, ItGoesOnWithoutWhatIsMissing) {
  const std::string broken = ParagraphOf({"Broken"});
  Stock({{"gone.xml", ""},
         {"a.xml", BookOf(broken + ParagraphOf({"a cat"}, R"(<image imageKey="no.such.1"/>)") + broken +
                          broken + ParagraphOf({"cat"}, question) + broken)},
         {"unreadable.xml", BookOf(broken + broken)},
         {"torn.xml", "<book>"}});
  librarySessionData->session.emplace(1).BookPutOnHold("gone.xml", PresentationType::AudioBook, 3);
  remainingReadingTime->value(100);
  OpenBook();
  EXPECT_EQ(bookSelection->value(), "a.xml");
  EXPECT_FALSE(session().hasCurrentBookProgress());
  EXPECT_EQ(ReadToTheEnd(), "T144");
  Rate();
}

TEST_F(LibraryTest, AQuestionThatNoFingerCanAnswerIsPassedOver) {
  const std::string outside = Replace(question, R"( y=")", R"( y="9)"),
                    flat = Replace(question, R"("100")", R"("-200")");
  Stock({{"a.xml", BookOf(ParagraphOf({"cat"}, Replace(outside, "9-", "9")) + ParagraphOf({"cat"}, flat))}});
  OpenBook();
  EXPECT_EQ(ReadToTheEnd(), "T0011");
}

TEST_F(LibraryTest, WithoutAConnectionItSaysSoAndKeepsThePlace) {
  librarySessionData->session.emplace(1).BookPutOnHold("a.xml", PresentationType::AudioBook, 3);
  remainingReadingTime->value(100);
  Stock({{"a.xml", ""}, {"b.xml", ""}});
  for (const bool isListThere : {true, false}) {
    if (!isListThere)
      std::filesystem::remove(bucket.path + "/" + BookAvailabilityLoader::GetBookAvailabilityFileName());
    Play("Library");
    Reach(&Flow::lostScreen);
    EXPECT_EQ(session().currentBookProgress->bookId, "a.xml");
  }
}

TEST_F(LibraryTest, WhatCouldNotBeFetchedComesWhenTheBookIsOpenedAgain) {
  const std::string spoken =
      Replace(ParagraphOf({"cat"}), R"(fullAudioKey="")", R"(fullAudioKey="bookwords.cat.1")");
  Stock({{"a.xml", BookOf(ParagraphOf({"cat"}, picture) + ParagraphOf({"bath"}, question) + spoken)}});
  const ConfigOf<ImageCat> pictures;
  const ConfigOf<AudioCat> recordings;
  const std::string address = std::exchange(pictures->baseUrl, "file:///nowhere/");
  recordings->baseUrl = pictures->baseUrl;
  const auto open = [this] {
    OpenBook();
    Await(bookSelectionLoader->LoadFullContentAsync());
    return bookSelectionLoader->book();
  };
  EXPECT_FALSE(open()->title.coverImage);
  Tap("Close book");
  Reach(&Flow::timeoutUnfinishedScreen);

  recordings->baseUrl = pictures->baseUrl = address;
  const auto book = open();
  EXPECT_TRUE(book->title.coverImage);
  EXPECT_TRUE(book->paragraphs[2]->phrases[0].fullPhrase.audio);
  EXPECT_EQ(ReadToTheEnd(), "T00112");
}

TEST_F(LibraryTest, AQuestionIsAskedAgainUntilItIsAnswered) {
  Stock({{"a.xml", BookOf(ParagraphOf({"cat"}, question))}});
  HasComeTo(7, 1);
  OpenBook();
  TurnPage();
  TurnPage();
  const auto image = FindAny<InteractiveImage>();
  int asked = 0;
  const Subscription hearing = AudioChannel::onVOXStartPlay().Add([&](Ref<VOXAudioEvent>) { ++asked; });
  Until([&] { return image->enabled(); });
  EXPECT_EQ(std::exchange(asked, 0), 0);
  Run(35);
  EXPECT_EQ(std::exchange(asked, 0), 2);
  Tap("Again");
  EXPECT_EQ(asked, 1);
  Finger::Tap(image->GetShapeCenter() / canvasUnitsPerFieldUnit);  // the child needn't hear it out
  Run(30);
  hearing->Remove();
  EXPECT_EQ(asked, 2) << "only the praise";
  EXPECT_FALSE(Offered("Again"));
  EXPECT_TRUE(Offered("Next page"));
}

TEST_F(LibraryTest, ATeacherOpensBooksBeyondTheLessonsWhichAreReadTogether) {
  TestBackEnd backEnd;
  const Family family = backEnd.SignInFamily(std::vector<std::string>(15, "Amira"));
  StockShelf();
  backEnd.Choose(family.learners[0]);
  HasComeTo(2, 5);
  const auto setControl = [&](Server::Store::Table table, int level, int lesson) {
    backEnd.server->accounts.Amend(
        table, table == Server::Store::Teams ? family.team : family.learners[0],
        JSONNode().Set("library_control", JSONNode().Set("level", level).Set("lesson", lesson)));
  };
  using enum Server::Store::Table;
  for (const auto& [table, level, lesson, offered] : {std::tuple(Teams, 4, 3, "d.xml HybridBook"),
                                                      {Learners, 2, 1, "b.xml NormalFlow1Book"},
                                                      {Learners, 2, 5, "b.xml NormalFlow1Book"},
                                                      {Learners, 3, 5, "b.xml NormalFlow1Book"},
                                                      {Learners, 3, 6, "c.xml HybridBook"}}) {
    setControl(table, level, lesson);
    Play("Library");
    // On a slow line, where the records of the whole team would take longer than the library waits.
    for (int frame = 0; frame < 15; ++frame) {
      Web::ReceiveAll();
      app.Frame(.2f);
    }
    Reach(&Flow::selectionScreen);
    EXPECT_EQ(bookSelection->value() + " " + ToText(presentationType->value()), offered) << level << lesson;
  }
}

TEST_F(LibraryTest, ABookThatIsReadTogetherHasAPageForEachPhrase) {
  progressNumberForLibrary->libraryControl = LMS::LibraryControl{"", 3, 1};
  Stock({{"a.xml", threeParagraphs}});
  librarySessionData->session.emplace(1).BookPutOnHold("a.xml", PresentationType::HybridBook, 1);
  remainingReadingTime->value(100);
  OpenBook();
  EXPECT_FALSE(progressNumberForLibrary->libraryControl);  // that was the previous learner's
  EXPECT_TRUE(FindAny<HybridPresentationPage>());
  EXPECT_EQ(ReadToTheEnd(), "122");
}

TEST_F(LibraryTest, AWordThatIsTouchedIsSoundedOutAndThenSaid) {
  Stock({{"a.xml", threeParagraphs}});
  OpenBook();
  TurnPage();
  Run(.1f);
  std::vector<std::string> said;
  const Subscription hearing =
      AudioChannel::onVOXStartPlay().Add([&](Ref<VOXAudioEvent> voice) { said.push_back(voice->name()); });
  Finger::Tap(FindAny<Lumaglyph>()->worldRect().Centre());
  Run(4);
  hearing->Remove();
  ASSERT_EQ(said.size(), 4u);
  EXPECT_EQ(said.back(), "bookwords.cat.1");
}

TEST_F(LibraryTest, ALongParagraphScrollsWhileAButtonIsHeld) {
  Stock({{"a.xml",
          BookOf(ParagraphOf(std::vector<std::string>(8, "cat bath cat cat")) + ParagraphOf({"cat"}))}});
  HasComeTo(7, 1);
  OpenBook();
  TurnPage();
  app.Frame();
  Finger finger;
  finger.Press(*Offered("Scroll down"));
  Run(.1f);
  finger.Release();
  const float position = FindAny<ScrollView>()->verticalNormalizedPosition();
  EXPECT_TRUE(position > .4f && position < .8f) << position;
  Run(.1f);
  EXPECT_EQ(FindAny<ScrollView>()->verticalNormalizedPosition(), position);
  TurnPage();
  EXPECT_FALSE(Offered("Scroll down"));
}

TEST_F(LibraryTest, TheLibraryRestsAfterAReadingUnlessTimeIsLeftOver) {
  struct Case {
    bool hasRead;
    int minutesAgo;
    float left;
    bool rests;
    float leftAfter;
  };
  for (const Case& it : {Case{false, 0, 0, false, 0},
                         {true, 59, 0, true, 0},
                         {true, 61, 0, false, 0},
                         {true, -500'000, 0, false, 0},
                         {true, 59, 30, false, 30},
                         {true, 61, 30, false, 0}}) {
    librarySessionData->session.emplace(1);
    if (it.hasRead) session().BookFinished("a.xml", 3);
    session().lastSessionTimestamp = DateTime::Now() - TimeSpan::FromSeconds(it.minutesAgo * 60);
    remainingReadingTime->value(it.left);
    libraryAssessor->OnInitialize();
    libraryAssessor->OnBookSelectionEnter();
    EXPECT_EQ(std::tuple(isOnCooldown->value(), isFTUE->value(), remainingReadingTime->value()),
              std::tuple(it.rests, !it.hasRead, it.leftAfter))
        << it.minutesAgo << " " << it.left;
  }

  const std::string times = R"({"cooldown_days": 1, "cooldown_hours": 0, "cooldown_minutes": 90,
    "readingtime_main_minutes": 1, "readingtime_main_seconds": 90, "readingtime_grace_minutes": 0,
    "readingtime_grace_seconds": 5, "readingtime_expiration_minutes": 2, "readingtime_expiration_seconds": 0})";
  EXPECT_EQ(LibraryRemoteConfigurables::Parse(times).cooldownDuration.totalHours(), 25.5);
  EXPECT_EQ(LibraryRemoteConfigurables::Parse(times).readingTimeMainDuration.totalSeconds(), 150);
  EXPECT_THROW(LibraryRemoteConfigurables::Parse(Replace(times, "grace_seconds", "x")), InvalidDataError);
}

TEST_F(LibraryTest, TheLogTellsWhyABookIsReadAgainAndATesterMayChooseAnother) {
  Stock({{"a.xml", threeParagraphs}, {"b.xml", threeParagraphs}});
  librarySessionData->session.emplace(1).BookFinished("a.xml", 1);
  session().BookFinished("b.xml", 5);
  for (auto& [key, book] : session().bookSession)
    book.lastStartedTimestamp = DateTime::Now() - TimeSpan::FromSeconds(1e6);
  remainingReadingTime->value(100);
  Play("Library");
  Reach(&Flow::selectionScreen);
  LibraryLogger logger;
  logger.ResetAndLogAll();
  for (const char* line :
       {"Library Control is NULL!\nUsing Learner Lesson Progress: 3-0-0\n", "The progress number is: 4-1\n",
        "\"priority score\"...\n\tBook key: b.xml; Priority score: ", "<b>Book key</b>: b.xml\n"}) {
    EXPECT_NE(logger.ToString().find(line), std::string::npos) << line << " in " << logger.ToString();
  }

  shouldOverrideBookSelection->value(true);
  Play("Library");
  Reach(&Flow::selectionScreen);
  Finger::Tap(*Finger::Find("Log"));
  Run(1);
  EXPECT_TRUE(View::Current().area().Contains(Finger::On(*Finger::Find("OK")))) << "it can be closed";
  const auto offered = bookSelectionLoader->book();
  FindAny<HackBookSelector>()->value(0);
  Until([&] { return bookSelectionLoader->book() != offered; });
  EXPECT_EQ(bookSelection->value(), "a.xml");
  Reach(&Flow::selectionScreen);
  FindAny<Dropdown>()->value(int(PresentationType::AudioBook));
  FindAny<HackBookSelector>()->value(1);
  Until([] { return !IsAt(&Flow::selectionScreen); });
  Reach(&Flow::selectionScreen);
  EXPECT_EQ(bookSelection->value(), "b.xml");
  EXPECT_EQ(presentationType->value(), PresentationType::AudioBook);
}

TEST_F(LibraryTest, ATesterTriesTheBooksOfAnotherLesson) {
  const auto covers = [] {
    return std::ranges::count_if(FindAny<BookShelf>()->GetAllBelow<BookCover>(),
                                 [](const auto& cover) { return bool(cover->object().Find("Front")); });
  };
  StockShelf();
  shouldOverrideProgressNumber->value(true);
  LessonPosition::levelIndex->value(3);
  Play("Library");
  Until([&] { return covers() == 3; });
  EXPECT_EQ(bookSelection->value(), "c.xml");
  EXPECT_EQ(FindAny<BookShelf>()->GetAllBelow<BookCover>().size(), 4) << "there are no more books";
  const auto panel = FindAny<Lessons::DebugLessonPanelController>();
  panel->levelIndexDropdown->value(2);
  Until([&] { return covers() == 2; });
  Reach(&Flow::selectionScreen);
  EXPECT_EQ(bookSelection->value(), "b.xml");

  remainingReadingTime->value(100);
  Tap("Go on");
  Until([] { return bool(FindAny<PresentationPage>()); });
  TurnPage();
  FindAny<LibraryHacks>()->QuicklyEndSession();
  EXPECT_EQ(paragraphIndex->value(), -1);
  Run(5.1f);
  EXPECT_EQ(FindAny<LibraryTimer>()->state(), LibraryTimer::State::GracePeriod);
}

}  // namespace Tandrel::Library
