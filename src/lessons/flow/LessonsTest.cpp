#include <filesystem>

#include "app-frame/audio/LoadableVOXAudioEvent.h"
#include "app-frame/scenery/GrownUpsButton.h"
#include "app-frame/small-ui/CooldownUI.h"
#include "engine/core/Time.h"
#include "engine/device/ContentTable.h"
#include "engine/device/Files.h"
#include "engine/test/Finger.h"
#include "lessons/flow/LessonAssessor.h"
#include "lessons/flow/LessonRandomizationCache.h"
#include "lessons/flow/LessonsController.h"
#include "lessons/flow/Voyage.h"
#include "lessons/flow/screens/JourneyScreens.h"
#include "lessons/flow/screens/LoadingScreens.h"
#include "literacy/curriculum/RandomizedLevel.h"
#include "literacy/storage/Bucket.h"
#include "minigame/steps/LoadableAudioDirectory.h"
#include "minigame/steps/MinigameLessonStep.h"
#include "minigame/steps/TaughtSoFar.h"
#include "minigame/test/MinigameTest.h"
#include "progress/CurriculumSources.h"
#include "progress/DebugLessonPanelController.h"
#include "progress/LearnerCurriculum.h"
#include "progress/LearnerRecord.h"
#include "progress/LessonPosition.h"
#include "progress/MinigameVariables.h"
#include "progress/SessionData.h"

namespace Tandrel::Lessons {

using namespace std::chrono_literals;
using enum LessonState;

SCENE(TestStory) {
  scene.Add<MinigameBehaviour>();
  scene.Add<LessonStep>();
}
SCENE(TestGame) {
  const auto game = scene.Add<Minigame>("Test");
  game->info->id = stepName->value();
  game->Add<LettersMinigameLessonStep>();
}
SCENE(TestPicture) {}

/// Two learners, whose records outlast the app, on a small curriculum.
class LessonsTest : public MinigameTest {
 protected:
  LessonsTest() {
    std::filesystem::create_directory(folder.path + "/lessons");
    WriteFile(folder.path + "/lessons/addresses.json",
              R"({"curriculum.test-1.en-GB": "curriculum_test-1_en-GB.json"})");
    WriteFile(folder.path + "/lessons/curriculum_test-1_en-GB.json", curriculumText);
    Launch();
  }

  void Launch() {
    SetClock(0h);
    ContentTable::Current().Read(folder.path);
    curriculumConfig->givenTrack = "test";
    lessonsSceneDirectory->items = {
        {"Narrative_Default", "TestStory"},       {"Narrative_LetterIntro", "TestStory"},
        {"Minigame_LetterPaintball", "TestGame"}, {"NonLiteracyMinigame_Rizi", "TestGame"},
        {"Minigame_WordSnap", "TestPicture"},     {"Minigame_Pinball", "Unheard of"}};
    LearnerRecord::Subscribe([this] { return LearnerRecord{_learner, records[_learner]}; });
    app.scenes.persistent().Add<SessionDataValueChangeListener>()->onValueChange +=
        [this] { records[_learner] = session().ToJSON(); };
  }
  /// The lesson's first game is over when the app is left. It hears of the device's sleep only after that.
  void LeaveAtTheLastScreens() {
    Choose(1);
    StartLesson();
    NextStep();
    FinishStep();
    NextStep();
    FindAny<Minigame>()->flow->gameEnd->Set();
    Run(.1f);
    SetClock(12h);
    app.TellPause(true);
  }
  void KillAndLaunch() {
    std::destroy_at(&app);
    std::construct_at(&app);
    Launch();
  }
  static void SetClock(TimeSpan later) { WallClock::Set((DateTime(2024, 5, 1, 9) + later).ticks()); }

  void Choose(int learner) {
    _learner = learner;
    Await(sessionDataLoader->LoadAsync());
  }
  static LessonProgress::Session& session() { return lessonSessionData->loadedSession(); }
  /// Gives a learner progress up to that step and loads the curriculum, without opening a scene.
  void Assess(LessonStamp last, float rating = 0) {
    Choose(1);
    Await(curriculumContent->LoadAsync());
    session().ReportMinigameResult(
        {.lessonStamp = last, .timestamp = DateTime::Now(), .stats = {.fastCorrectReadingRating = rating}});
    lessonAssessor->OnLessonEnter();
  }

  template <class Screen>
  bool Shows() {
    return RunUntil(
        [] {
          return FindAny<Screen>() && FindAny<Screen>()->isActiveAndEnabled() &&
                 FindAny<Screen>()->canvasGroup()->interactable();
        },
        5);
  }
  void StartLesson() {
    Play("Lessons");
    ASSERT_TRUE(Shows<LessonStartScreen>());
    Press("Start");
  }
  /// Runs until a step can be played: "1-1-2 Rizi".
  std::string NextStep() {
    const auto isCovered = [] {
      return std::ranges::any_of(FindAll<LoadingScreenController>(),
                                 [](auto screen) { return screen->isActiveAndEnabled(); });
    };
    if (!RunUntil(
            [&] {
              return FindAny<LessonFlow>()->lessonStepStart->isCurrent() && lessonStepVariable->value() &&
                     !isCovered();
            },
            5))
      return "none";
    EXPECT_EQ(app.scenes.loaded().size(), 2);
    EXPECT_EQ(app.scenes.active(), lessonStepVariable->value()->scene());
    return lessonDebugInfo->value() + " " + stepName->value();
  }
  /// A finger holds the button for adults.
  void Hold(float seconds) {
    Finger finger;
    finger.Press(*FindAny<GrownUpsButton>());
    Run(seconds);
    finger.Release();
  }
  void FinishStep() {
    const Ref<LessonStep> step = lessonStepVariable->value();
    if (const auto game = FindAny<Minigame>()) {
      game->flow->exit->Set();
    } else {
      step->EndLessonStep();
    }
    ASSERT_TRUE(RunUntil([=] { return !step; }, 2));
  }

  static constexpr const char* curriculumText = R"({"levels": [
    {"type": "Scripted", "required_lessons_end_index": 1,
     "level_complete_condition": {"secondary_condition": {"type": "FastCorrectReadingPercentage", "percentage": 80}},
     "lessons": [
      {"lesson_sequence": [
        {"lesson_step_type": "Narrative", "selection": {"narrative_selection_type": "LetterIntro", "letter_key": "S"},
         "contents": [{"audio_key": "lessons.first.1"}]},
        {"lesson_step_type": "Minigame", "minigame_selection": "LetterPaintball",
         "literacy_content": {"literacy_content": "Letters", "letter_set": ["S", "A"]}},
        {"lesson_step_type": "Narrative", "selection": {"narrative_selection_type": "LetterIntro", "letter_key": "A"},
         "contents": [{"audio_key": "lessons.first.1"}, {"audio_key": "lessons.done.1"}]},
        {"lesson_step_type": "NonLiteracyMinigame", "non_literacy_minigame_selection": "Rizi"},
        {"lesson_step_type": "Narrative", "contents": [{"audio_key": "lessons.end.1"}]}]},
      {"lesson_sequence": [
        {"lesson_step_type": "Minigame", "minigame_selection": "Pinball"},
        {"lesson_step_type": "Minigame", "minigame_selection": "WordSnap"},
        {"lesson_step_type": "NonLiteracyMinigame", "non_literacy_minigame_selection": "Rizi"},
        {"lesson_step_type": "Minigame", "minigame_selection": "WordSnap"}]},
      {"lesson_sequence": [{"lesson_step_type": "NonLiteracyMinigame", "non_literacy_minigame_selection": "Rizi"}]}]},
    {"type": "Randomized", "level_complete_condition": {"secondary_condition": {"type": "FastCorrectReadingPercentage", "percentage": 80}},
     "first_lesson_narration_override": [{"audio_key": "lessons.first.1"}],
     "lessons": [{"regular_use_count": 2, "grace_use_count": 10, "lesson_sequence": [
       {"lesson_step_type": "Narrative", "contents": [{"audio_key": "lessons.next.1"}]},
       {"lesson_step_type": "Minigame", "minigame_selections": ["LetterPaintball", "WordSnap", "Pinball"]}]}]}]})";

  std::map<int, JSONNode> records;

 private:
  int _learner = 0;
};

TEST_F(LessonsTest, ALessonGoesOnWhereItsLearnerLeftIt) {
  Choose(1);
  StartLesson();
  std::vector<float> progress;
  FindAny<LoadingScreenController>()->onProgress += [&](float share) { progress.push_back(share); };
  EXPECT_EQ(NextStep(), "1-1-1 LetterIntro");
  EXPECT_EQ(progress, (std::vector{.125f, .25f, .375f, .5f, 1.f})) << "four lines, then the scene";
  const Ref<AudioClip> line = lessonAudioDirectory->Find(*AssetKey::TryParse("lessons.end.1"));
  EXPECT_TRUE(line);
  FinishStep();
  EXPECT_EQ(NextStep(), "1-1-2 LetterPaintball");
  EXPECT_EQ(FindAny<LettersMinigameLessonStep>()->letterKeys, (std::vector{LetterKey::S, LetterKey::A}));
  FindAny<Minigame>()->flow->quit->Set();
  ASSERT_TRUE(RunUntil([this] { return !app.scenes.Find("Lessons"); }));
  EXPECT_FALSE(LessonPosition::isLessonRunning->value());

  SetClock(1h);
  StartLesson();
  EXPECT_EQ(NextStep(), "1-1-2 LetterPaintball");
  EXPECT_FALSE(line) << "a lesson's recordings go when the next one's come";
  FinishStep();
  EXPECT_EQ(NextStep(), "1-1-3 LetterIntro");
  FinishStep();

  KillAndLaunch();
  Choose(2);
  StartLesson();
  EXPECT_EQ(NextStep(), "1-1-1 LetterIntro");
  FinishStep();
  Play("TestPicture");

  SetClock(2h);
  Choose(1);
  StartLesson();
  EXPECT_EQ(NextStep(), "1-1-4 Rizi");
  FinishStep();
  EXPECT_EQ(NextStep(), "1-1-5 Default");
  FinishStep();
  ASSERT_TRUE(Shows<LessonFeedbackScreen>());
  EXPECT_EQ(records[1]["last_completed_lesson_activity"].text(), "0-0-5");
  EXPECT_EQ(records[1]["lesson_history_log"].elements().size(), 2);
  EXPECT_EQ(records[2]["last_completed_lesson_activity"].text(), "0-0-0");

  Press("Next");
  ASSERT_TRUE(Shows<LessonCooldownScreen>());
  EXPECT_EQ(lessonAssessor->availability(), DateTime(2024, 5, 1, 21)) << "it counts from the lesson's start";
  SetClock(13h);
  EXPECT_TRUE(Shows<LessonStartScreen>());

  Assess({1, 11, 1});
  Play("Lessons");
  EXPECT_TRUE(Shows<CurriculumEndScreen>());
}

TEST_F(LessonsTest, AGameThatIsOverIsNotPlayedAgainThoughTheAppIsClosedAtItsLastScreens) {
  LeaveAtTheLastScreens();
  KillAndLaunch();
  EXPECT_EQ(records[1]["lesson_history_log"].elements().size(), 1) << "its result is known all the same";
  Choose(1);
  EXPECT_EQ(session().lastCompletedLessonActivityTimestamp, DateTime(2024, 5, 1, 9));
  StartLesson();
  EXPECT_EQ(NextStep(), "1-1-3 LetterIntro");
}

TEST_F(LessonsTest, WhatAChildSaysOfAGameCountsThoughTheAppWasLeftBeforeThat) {
  LeaveAtTheLastScreens();
  app.TellPause(false);
  MinigameVariables::feedbackIndex->value(2);
  FinishStep();
  const JSONNode& games = records[1]["lesson_history_log"];
  ASSERT_EQ(games.elements().size(), 1);
  EXPECT_EQ(games[0]["feedback_index"].integer(), 2);
}

TEST_F(LessonsTest, AnAdultCutsTheRestShort) {
  Assess({0, 0, 5});
  SetClock(1h);
  Play("Lessons");
  ASSERT_TRUE(Shows<LessonCooldownScreen>());
  Hold(3.2f);
  Run(29);
  EXPECT_TRUE(FindAny<LessonCooldownScreen>()->isActiveAndEnabled())
      << "the last seconds of the wait are seen";
  EXPECT_TRUE(Shows<LessonStartScreen>());
  Play("Lessons");
  EXPECT_TRUE(Shows<LessonStartScreen>()) << "also for a child who has been elsewhere before it begins";
}

TEST_F(LessonsTest, AGamesVoicesAreLoadedBeforeTheFirstStep) {
  const auto voice = MakeAsset<AddressableVOXAudioEvent>("Instructions");
  voice->audioKeys = {{"lessons", "next", 1}};
  AssetOf<MinigameAudioDependencySet>("Rizi")->items = {voice};
  Choose(1);
  StartLesson();
  ASSERT_EQ(NextStep(), "1-1-1 LetterIntro");
  EXPECT_EQ(voice->clips.size(), 1);
}

TEST_F(LessonsTest, RecordingsCanComeFromTheCatalogue) {
  const AssetKey sound{"phonemes", "s", 1}, lost{"phonemes", "lost", 1};
  const auto directory = MakeAsset<AudioCatAudioDirectory>("Catalogue");
  Await(directory->LoadAudios({sound, lost}));
  EXPECT_TRUE(directory->Find(sound));
  EXPECT_FALSE(directory->Find(lost));
  EXPECT_EQ(TakeErrors(), 1);
}

TEST_F(LessonsTest, ALoadThatIsStoppedNeverCompletes) {
  struct : ILoadingScreenControllerLoadable {
    int loadableCount() const override { return 1; }
    Routine Load(std::function<void(float)>) override { co_await Seconds(1); }
  } lines;
  const auto screen = Play("TestPicture")->Add<GameLoadingScreen>();
  int completed = 0;
  screen->StartLoading(lines, [&] { ++completed; });
  Run(1);
  screen->StopLoading();
  Run(1);
  EXPECT_EQ(completed, 0);
  screen->StartLoading(lines, [&] { ++completed; });
  Run(1.1f);
  EXPECT_EQ(completed, 1);
}

TEST_F(LessonsTest, StepsThatNoScenePlaysArePassedOver) {
  Assess({0, 0, 5});
  SetClock(24h);
  StartLesson();
  EXPECT_EQ(NextStep(), "1-2-3 Rizi");
  FinishStep();
  EXPECT_TRUE(Shows<LessonFeedbackScreen>());
  Run(2);
  EXPECT_EQ(app.scenes.loaded().size(), 1);
  EXPECT_EQ(session().lastCompletedLessonActivity, (LessonStamp{0, 1, 4}));
  EXPECT_EQ(session().currentLessonStartTimeStamp, DateTime::Now());
  Press("Back");
  EXPECT_TRUE(RunUntil([this] { return bool(app.scenes.Find("ShipDashboard")); }, 1));
}

TEST_F(LessonsTest, ALessonWithNoStepLeftEndsAndMayFinishItsLevel) {
  Assess({0, 2, 0});
  int levelsFinished = 0;
  onLevelFinished->onRaise += [&] { ++levelsFinished; };
  SetClock(71h);
  StartLesson();
  EXPECT_TRUE(Shows<LessonFeedbackScreen>());
  EXPECT_EQ(session().lastCompletedLessonActivity, (LessonStamp{0, 2, 1}));
  EXPECT_EQ(levelsFinished, 1);
  EXPECT_EQ(levelCompletionDays->value(), 2);
  EXPECT_TRUE(RunUntil([] { return IsSaid("lessons.level.1"); }, 2));
}

TEST_F(LessonsTest, TheLastLessonPromisesNoFurtherVoyage) {
  lessonsSceneDirectory->items = {{"Minigame_LetterPaintball", "TestGame"},
                                  {"Minigame_WordSnap", "TestGame"},
                                  {"Minigame_Pinball", "TestGame"}};
  Assess({1, 11, 0});
  StartLesson();
  EXPECT_TRUE(NextStep().starts_with("2-12-2"));
  FinishStep();
  ASSERT_TRUE(Shows<LessonFeedbackScreen>());
  EXPECT_TRUE(RunUntil([] { return IsSaid("lessons.done.1"); }, 2));
}

TEST_F(LessonsTest, WhatCannotBePlayedSaysSoAndSavesNothing) {
  const auto expectError = [this](const char* why) {
    const auto before = records;
    EXPECT_TRUE(Shows<LessonErrorScreen>()) << why;
    EXPECT_EQ(records, before) << why;
  };
  Assess({1, 0, 0});
  lessonAssessor->GetLesson();
  session().randomizedLessonMatrixDirectory.begin()->second.clear();
  StartLesson();
  expectError("the stored choices don't fit");
  EXPECT_EQ(TakeErrors(), 1);

  records[2] = LessonProgress::Session("other", 1, 2).ToJSON();
  Choose(2);
  Play("Lessons");
  expectError("the last learner's curriculum isn't this one's");

  records[3] = JSONNode::Object().Set("session_version", 2);
  EXPECT_THROW(Choose(3), FormatError);
  Play("Lessons");
  expectError("the record is unreadable");
}

TEST_F(LessonsTest, FindsTheNextActivity) {
  const struct {
    LessonStamp last;
    float rating;
    LessonStamp next;
    LessonState state;
  } cases[] = {{LessonStamp::initial, 0, {0, 0, 0}, StartOfFirstLesson},
               {{0, 0, 3}, 0, {0, 0, 4}, MiddleOfALesson},
               {{0, 0, 4}, 0, {0, 0, 5}, MiddleOfALesson},
               {{0, 0, 5}, .9f, {0, 1, 0}, StartOfSucceedingLesson},  // a required one is left
               {{0, 1, 4}, .5f, {0, 2, 0}, StartOfSucceedingLesson},  // needs more practice
               {{0, 1, 4}, .9f, {1, 0, 0}, StartOfSucceedingLesson},
               {{0, 2, 1}, 0, {1, 0, 0}, StartOfSucceedingLesson},
               {{0, 7, 0}, 0, {1, 0, 0}, StartOfSucceedingLesson},  // the curriculum has lost that lesson
               {{1, 1, 2}, .9f, {1, 1, 2}, EndOfCurriculum},        // graduates from the last level
               {{1, 11, 1}, 0, {1, 11, 1}, EndOfCurriculum}};
  for (const auto& [last, rating, next, state] : cases) {
    SCOPED_TRACE(last.ToString());
    SetClock(0h);
    Assess(last, rating);
    EXPECT_EQ(lessonAssessor->currentLessonStamp(), next);
    for (const TimeSpan later : {TimeSpan(-1h), TimeSpan(11h)}) {
      SetClock(later);
      EXPECT_EQ(lessonAssessor->lessonState(), state == StartOfSucceedingLesson ? NextLessonCooldown : state);
    }
    SetClock(12h);
    EXPECT_EQ(lessonAssessor->lessonState(), state);
  }
}

TEST_F(LessonsTest, TheRestCountsFromTheStartOfALessonThatWasPlayedUnderARightClock) {
  const struct {
    TimeSpan start, end, now;
    bool rests;
  } cases[] = {{0h, 5h, 11h, true},
               {0h, 5h, 13h, false},
               {24h, 5h, 25h, false},  // the next lesson was left in its first step
               {9000h, 9001h, 1h, false}};
  for (const auto& [start, end, now, rests] : cases) {
    SetClock(end);
    Assess({0, 0, 5});
    SetClock(start);
    session().ReportLessonStart();
    SetClock(now);
    lessonAssessor->OnLessonEnter();
    EXPECT_EQ(lessonAssessor->lessonState(), rests ? NextLessonCooldown : StartOfSucceedingLesson)
        << now.totalHours();
  }
}

TEST_F(LessonsTest, AnAdultCanSetALearnerBackAsFarAsTheFirstLesson) {
  Assess({1, 1, 1});
  Play("Lessons");
  ASSERT_TRUE(Shows<LessonStartScreen>());
  Hold(.2f);
  EXPECT_EQ(lessonAssessor->currentLessonStamp(), (LessonStamp{1, 1, 2})) << "a child's tap does nothing";
  for (const LessonStamp& back : {LessonStamp{1, 1, 0}, {1, 0, 0}, {0, 1, 0}, {0, 0, 0}}) {
    Hold(3.2f);
    EXPECT_EQ(lessonAssessor->currentLessonStamp(), back);
  }
  EXPECT_FALSE(FindAny<GrownUpsButton>());
  Press("Start");
  EXPECT_EQ(NextStep(), "1-1-1 LetterIntro");
  FinishStep();
  EXPECT_EQ(records[1]["last_completed_lesson_activity"].text(), "0-0-0");

  Assess({0, 2, 1});
  lessonAssessor->OnRedoLastLesson();
  EXPECT_EQ(lessonAssessor->currentLessonStamp(), (LessonStamp{0, 2, 0}))
      << "the level's last lesson was done";
}

TEST_F(LessonsTest, AnAdultWhoStillHoldsTheWayBackWhenTheChildStartsComesTooLate) {
  Assess({0, 0, 5});
  SetClock(13h);
  Play("Lessons");
  ASSERT_TRUE(Shows<LessonStartScreen>());
  Finger adult(1);
  adult.Press(*FindAny<GrownUpsButton>());
  Run(2.8f);
  Press("Start");
  EXPECT_EQ(NextStep(), "1-2-3 Rizi");
}

TEST_F(LessonsTest, StepsAreDrawnOnceForALearner) {
  const auto games = [this] {
    Assess({1, 0, 0});
    std::vector<std::string> games;
    for (int lesson = 0; lesson < 12; ++lesson)
      games.push_back(lessonAssessor->curriculum()->GetLesson(1, lesson).steps[1].selectionString());
    return games;
  };
  const std::vector<std::string> drawn = games();
  EXPECT_EQ(std::ranges::adjacent_find(drawn), drawn.end()) << "none comes twice in a row";
  KillAndLaunch();
  Random::Seed(2);
  EXPECT_EQ(games(), drawn);
  EXPECT_EQ(records[1]["randomized_lesson_matrix_directory"].members().size(), 1);

  const LessonStepSelection four{.minigames = std::vector<MinigameSelection>(4)};
  const RandomizedLesson twoSteps{.lessonSequence = {four, four}, .regularUseCount = 4};
  int different = 0;
  for (int draw = 0; draw < 10; ++draw) {
    for (const auto& row : LessonRandomizationCache::GenerateRandomMatrix(twoSteps))
      different += row[0] != row[1];
  }
  EXPECT_GT(different, 0) << "the same games always come together";
}

TEST_F(LessonsTest, TheShipCarriesTheLettersFoundSoFar) {
  const Curriculum curriculum = Curriculum::Load(curriculumText);
  EXPECT_EQ(Join(LettersFoundBefore(curriculum, {0, 0, 2}), ""), "s");
  EXPECT_EQ(Join(LettersFoundBefore(curriculum, {1, 4, 0}), ""), "sa");
}

TEST_F(LessonsTest, ACurriculumFromABucketIsTheCurrentLearners) {
  const auto bucket = MakeAsset<BucketWithJsonKey>("Lessons");
  bucket->folder = folder.path + "/lessons";
  const auto source = MakeAsset<CurriculumContentRemoteAssetSource>("Remote");
  source->signer = bucket;
  curriculumContent->source = source;
  Assess({0, 1, 0});
  EXPECT_EQ(lessonAssessor->lessonState(), MiddleOfALesson);
  EXPECT_TRUE(TaughtSoFar());

  learnerCurriculum->SetValues(" ", 2);
  EXPECT_THROW(Await(curriculumContent->LoadAsync()), Error);
  EXPECT_FALSE(curriculumContent->curriculum());
}

TEST_F(LessonsTest, TheCountdownShowsWhatIsLeftAndEndsOnce) {
  const auto countdown = Play("TestPicture")->Add<CooldownUI>();
  countdown->timerLabel = countdown->Add<Label>("", Theme::body);
  int ends = 0;
  countdown->onCooldownEnded += [&] { ++ends; };
  const std::pair<TimeSpan, const char*> texts[] = {
      {59500ms, "59"}, {61s, "1:01"}, {3h + 5min + 7s, "3:05:07"}, {26h, "26:00:00"}};
  for (const auto& [left, text] : texts) {
    countdown->availability = DateTime::Now() + left;
    countdown->StartCooldown();
    EXPECT_EQ(countdown->timerLabel->text(), text);
  }
  countdown->FastForward();
  Run(29.5f);
  EXPECT_EQ(ends, 0);
  Run(40);
  EXPECT_EQ(ends, 1);
}

TEST_F(LessonsTest, ADeveloperChoosesThePlaceByHand) {
  Assess({0, 0, 2});
  const auto panel = Play("TestPicture")->Add<Screen>()->Add<DebugLessonPanelController>();
  panel->Initialize();
  EXPECT_EQ(lessonDebugInfo->value(), "NonLiteracyMinigame - Rizi");
  panel->levelIndexDropdown->value(1);
  EXPECT_EQ(lessonAssessor->currentLessonStamp(), (LessonStamp{1, 0, 0}));
  EXPECT_EQ(panel->lessonIndexDropdown->options().size(), 12);
  EXPECT_EQ(panel->stepIndexDropdown->options().size(), 2);
}

}  // namespace Tandrel::Lessons
