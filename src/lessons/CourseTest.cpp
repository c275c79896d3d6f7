#include <iostream>

#include "app-frame/audio/AudioChannel.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/data/Format.h"
#include "engine/input/Pointers.h"
#include "engine/ui/CanvasGroup.h"
#include "lessons/flow/LessonAssessor.h"
#include "lessons/flow/screens/JourneyScreens.h"
#include "lessons/narrative/NarrativeHUD.h"
#include "minigame/framework/FlowController.h"
#include "minigame/steps/LessonStep.h"
#include "minigame/test/MinigameTest.h"
#include "minigames/runners-builders/word-builder/WordBuilderControllers.h"
#include "minigames/search-shooters/picker/PickerMinigameController.h"
#include "progress/LearnerRecord.h"
#include "progress/SessionData.h"

namespace Tandrel::Lessons {

/// Plays the app's own curriculum in the lessons' scene, a lesson a day. The child taps biscuits and cards,
/// and answers the other games through their flow controllers.
class CourseTest : public MinigameTest {
 protected:
  CourseTest() {
    WallClock::Set(DateTime(2024, 5, 1, 9).ticks());
    LearnerRecord::Subscribe([] { return LearnerRecord{1, JSONNode()}; });
    Await(sessionDataLoader->LoadAsync());
  }
  ~CourseTest() override { EXPECT_EQ(log, std::vector<std::string>()); }

  /// Answers how long the next lesson and its steps have taken: "2-1 12.5 min: Default 20 s, …".
  std::string PlayLesson() {
    WallClock::Set((DateTime::Now() + std::chrono::hours(24)).ticks());
    Play("Lessons");
    EXPECT_TRUE(RunUntil(IsReady<LessonStartScreen>));
    const LessonStamp lesson = lessonAssessor->currentLessonStamp();
    const double start = Time::unscaledNow();
    Press("Start");
    std::vector<std::string> steps;
    for (int left = lessonAssessor->GetLesson().stepCount(); left > 0 && !HasFailure(); --left)
      steps.push_back(PlayStep());
    EXPECT_TRUE(RunUntil(IsReady<LessonFeedbackScreen>));
    return Format("{0}-{1} {2:0.0} min: {3}", lesson.level + 1, lesson.lesson + 1,
                  (Time::unscaledNow() - start) / 60, Join(steps, ", "));
  }

  /// As far as the tenth lesson of the endless level.
  void PlayCourse() {
    do {
      std::cout << PlayLesson() << std::endl;
    } while (!HasFailure() && lessonAssessor->currentLessonStamp() <
                                  LessonStamp{lessonAssessor->curriculum()->levelCount() - 1, 9});
  }

  float shareRight = 1;

 private:
  /// What the child takes to think, or to find a button.
  static constexpr float pause = 2;
  /// A tutorial that wants fingers is left after this time.
  static constexpr float longestTutorial = 40;

  template <class Screen>
  static bool IsReady() {
    const auto screen = FindAny<Screen>();
    return screen && screen->isActiveAndEnabled() && screen->canvasGroup()->interactable();
  }

  std::string PlayStep() {
    EXPECT_TRUE(RunUntil([] { return bool(lessonStepVariable->value()); }));
    const Ref<LessonStep> step = lessonStepVariable->value();
    if (!step) return {};
    const std::string scene = step->scene().name();
    const double start = Time::unscaledNow();
    const auto seconds = [=] { return Time::unscaledNow() - start; };
    game = FindAny<Minigame>();
    while (step && lessonStepVariable->value() == step && seconds() < 400) {
      Run(pause);
      if (game) {
        TakeTurn(seconds() > longestTutorial);
      } else if (step && IsReady<NarrativeHUD>()) {
        Press("Next");
      }
    }
    EXPECT_LT(seconds(), 400) << scene << " sticks at "
                              << lessonAssessor->currentLessonStamp().ToStringOneBasedIndex() << " "
                              << (game ? game->flow->current()->object().name() : "");
    return Format("{0} {1:0} s", scene, seconds());
  }

  void TakeTurn(bool isTiredOfTutorial) {
    const MinigameFlow& flow = *game->flow;
    PassScreens();
    if (flow.helpScreen->isCurrent()) return flow.helpScreen->PopUntilRemoved();
    if (AudioChannel::GetVOXAudioSource()->isPlaying()) return;
    if (flow.onBoardingStart->isOnStack()) {
      if (isTiredOfTutorial) flow.onBoardingStart->Next();
    } else if (flow.roundPrompt->isCurrent() && game->info->promptMode == MinigamePromptMode::Visual) {
      flow.roundPrompt->PopUntilRemoved();
    } else {
      Answer(Random::Value() < shareRight);
    }
  }

  void Answer(bool isRight) {
    if (const auto picker = game->GetBelow<Picker::PickerGameLogic>())
      return Tap(the<Picker::PickerSelectionUI>().selectionItems(), picker->rightDisplay(), isRight);
    if (const auto builder = game->GetBelow<WordBuilder::WordBuilderGameLogic>())
      return Tap(builder->handCards(), builder->rightCard(), isRight);
    for (const Ref<FlowController>& controller : game->GetAllBelow<FlowController>()) {
      if (!controller->isActiveAndEnabled()) continue;
      if (isRight) {
        controller->CorrectEvent();
      } else {
        controller->ErrorEvent();
      }
    }
  }

  template <class Choice>
  static void Tap(const std::vector<Choice>& choices, const Choice& right, bool isRight) {
    const auto choice =
        std::ranges::find_if(choices, [&](const Choice& one) { return (one == right) == isRight; });
    if (choice != choices.end() && *choice) Pointers::Tap(**choice);
  }
};

TEST_F(CourseTest, TheFirstLessonIsPlayedToItsEnd) {
  shareRight = .5f;
  PlayLesson();
  EXPECT_EQ(lessonAssessor->GetNextLessonActivity().stamp, (LessonStamp{0, 1}));
}

// These take minutes, and print how long each lesson is. `--gtest_also_run_disabled_tests` runs them.
TEST_F(CourseTest, DISABLED_AChildWhoIsAlwaysRightGetsThroughIt) { PlayCourse(); }

TEST_F(CourseTest, DISABLED_AChildWhoIsRightHalfOfTheTimeGetsThroughIt) {
  shareRight = .5f;
  PlayCourse();
}

}  // namespace Tandrel::Lessons
