#include <iostream>

#include "app-frame/audio/AudioChannel.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/data/Format.h"
#include "engine/drawing/View.h"
#include "engine/test/Finger.h"
#include "engine/ui/CanvasGroup.h"
#include "lessons/flow/LessonAssessor.h"
#include "lessons/flow/screens/JourneyScreens.h"
#include "lessons/narrative/NarrativeHUD.h"
#include "minigame/framework/FlowController.h"
#include "minigame/models/MinigameCorrectnessCounter.h"
#include "minigame/steps/LessonStep.h"
#include "minigame/test/MinigameTest.h"
#include "minigames/cards-memory/fishing/FishingControllers.h"
#include "minigames/cards-memory/pinball/PinballControllers.h"
#include "minigames/runners-builders/letterquest/LetterQuestControllers.h"
#include "minigames/runners-builders/lumaglyph-builder/LumaglyphBuilderControllers.h"
#include "minigames/runners-builders/word-builder/WordBuilderControllers.h"
#include "minigames/search-shooters/picker/PickerMinigameController.h"
#include "minigames/search-shooters/roomtidy/RoomTidyControllers.h"
#include "progress/LearnerRecord.h"
#include "progress/SessionData.h"

namespace Tandrel::Lessons {

/// Plays the app's own curriculum in the lessons' scene, a lesson a day. The child spells, sorts and picks
/// things itself, and answers the other games through their flow controllers.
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
    const std::string place = lessonAssessor->currentLessonStamp().ToStringOneBasedIndex();
    const double start = Time::unscaledNow();
    const auto seconds = [=] { return Time::unscaledNow() - start; };
    game = FindAny<Minigame>();
    // A narrated game ends only once all its rounds have been answered.
    const bool isCounted = game && game->info->type != MinigameType::NarrativeMinigame &&
                           game->GetBelow<MinigameContentProviderBase>();
    int rightAnswers = 0;
    while (step && lessonStepVariable->value() == step && seconds() < 400) {
      Run(pause);
      if (game) {
        TakeTurn(seconds() > longestTutorial);
        if (isCounted && game) rightAnswers = the<MinigameCorrectnessCounter>().totalCorrectEventCount();
      } else if (step && IsReady<NarrativeHUD>()) {
        Press("Next");
      }
    }
    EXPECT_LT(seconds(), 400) << scene << " sticks at " << place << " "
                              << (game ? game->flow->current()->object().name() : "");
    if (isCounted && shareRight == 1)
      EXPECT_GE(rightAnswers, 3) << scene << " at " << place << " takes no right answers";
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
    const auto controllers = game->GetAllBelow<FlowController>();
    const auto asking = std::ranges::find_if(controllers, [](const Ref<FlowController>& controller) {
      return controller->isActiveAndEnabled() && controller->isTaskOpen();
    });
    if (asking == controllers.end()) return;
    if (const auto picker = game->GetBelow<Picker::PickerGameLogic>())
      return Tap(the<Picker::PickerSelectionUI>().selectionItems(), picker->rightDisplay(), isRight);
    if (const auto washing = game->GetBelow<WordBuilder::WordBuilderGameLogic>())
      return Tap(washing->handCards(), washing->rightCard(), isRight);
    if (const auto boat = game->GetBelow<LumaglyphBuilder::LumaglyphBuilderGameLogic>())
      return Load(*boat, isRight);
    if (const auto frog = game->GetBelow<LetterQuest::LetterQuestGameLogic>()) return Hop(isRight);
    if (const auto fishing = game->GetBelow<Fishing::FishingGameLogic>()) return Catch(*fishing, isRight);
    if (const auto pinball = game->GetBelow<Pinball::VoroDuvaruvGameLogic>()) return Catch(*pinball, isRight);
    if (const auto room = game->GetBelow<RoomTidy::RoomTidyGameLogic>()) return Sort(*room, isRight);
    if (isRight) {
      (*asking)->CorrectEvent();
    } else {
      (*asking)->ErrorEvent();
    }
  }

  static void Drag(Vec2 from, Vec2 to) {
    Finger finger;
    finger.Press(from);
    finger.MoveTo(to);
    finger.Release();
  }
  static Vec2 PlaceOf(const Component& thing) { return thing.object().position().xy(); }

  static void Load(const LumaglyphBuilder::LumaglyphBuilderGameLogic& boat, bool isRight) {
    const auto slots = boat.openSlots();
    if (slots.empty()) return;
    for (const auto& piece : boat.allPieces()) {
      if (piece->kind == slots[0]->kind && !piece->isMatched() && piece->Matches(*slots[0]) == isRight)
        return Drag(PlaceOf(*piece), PlaceOf(*slots[0]));
    }
  }

  /// Pulls the frog towards a letter, which may take several hops.
  void Hop(bool isRight) {
    const auto& letters = the<MinigameTargets>();
    const auto wanted = isRight ? letters.targets() : letters.decoys();
    if (wanted.empty()) return;
    const Rect screen = View::Current().area().Grown(-.3f);
    const Vec2 place = PlaceOf(*wanted[0]);
    Drag(View::Current().centre + Vec2{0, -4}, {std::clamp(place.x, screen.min.x, screen.max.x), place.y});
  }

  void Catch(const Fishing::FishingGameLogic& fishing, bool isRight) {
    const auto swimming = std::ranges::find_if(fishing.fishes(), [&](const Ref<Fishing::Fish>& fish) {
      return fish->enabled() && fish->isRightTarget == isRight;
    });
    if (swimming == fishing.fishes().end()) return;
    const Ref<Fishing::Fish> fish = *swimming;
    const Ref<Fishing::FishingRod> rod = the<Fishing::FishingRod>();
    rod->CastHook();
    for (int frames = 45; frames > 0 && fish; --frames) {
      rod->hookDestinationPoint = fish->object().position();
      app.Frame();
    }
    if (!rod) return;
    rod->EvaluateHook();
    rod->ReelHook();
  }

  static void Catch(const Pinball::VoroDuvaruvGameLogic& pinball, bool isRight) {
    const bool isTick = (pinball.rightCup() == Pinball::PinballCupType::Tick) == isRight;
    const auto cup =
        pinball.pinballCups->cup(isTick ? Pinball::PinballCupType::Tick : Pinball::PinballCupType::Cross);
    if (cup->isEnabled()) cup->onBallCatch(cup->cupType);
  }

  void Sort(const RoomTidy::RoomTidyGameLogic& room, bool isRight) {
    if (room.matchables().empty()) return;
    const Ref<RoomTidy::RoomTidyMatchable> thing = room.matchables().front();
    for (const Ref<RoomTidy::RoomTidyBox>& chest : the<RoomTidy::RoomTidyMinigameData>().boxes) {
      if (chest->Fits(*thing) == isRight) return Drag(PlaceOf(*thing), chest->mouth().xy());
    }
  }

  template <class Choice>
  static void Tap(const std::vector<Choice>& choices, const Choice& right, bool isRight) {
    const auto choice =
        std::ranges::find_if(choices, [&](const Choice& one) { return (one == right) == isRight; });
    if (choice != choices.end() && *choice) Finger::Tap(**choice);
  }
};

TEST_F(CourseTest, TheFirstLessonIsPlayedToItsEnd) {
  shareRight = .5f;
  PlayLesson();
  EXPECT_EQ(lessonAssessor->GetNextLessonActivity().stamp, (LessonStamp{0, 1}));
}

// These take minutes, and print how long each lesson is. `.ci/run` runs them, and so does
// `--gtest_also_run_disabled_tests`.
TEST_F(CourseTest, DISABLED_AChildWhoIsAlwaysRightGetsThroughIt) { PlayCourse(); }

TEST_F(CourseTest, DISABLED_AChildWhoIsRightHalfOfTheTimeGetsThroughIt) {
  shareRight = .5f;
  PlayCourse();
}

}  // namespace Tandrel::Lessons
