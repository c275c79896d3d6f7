#include "minigame/test/MinigameTest.h"

#include <random>

#include "app-frame/audio/AudioChannel.h"
#include "app-frame/audio/LoadableVOXAudioEvent.h"
#include "engine/data/Format.h"
#include "engine/drawing/View.h"
#include "engine/test/Finger.h"
#include "literacy/curriculum/LessonStep.h"
#include "minigame/framework/FlowController.h"
#include "minigame/models/MinigameComplexity.h"
#include "minigame/models/MinigameSession.h"
#include "minigame/steps/LessonStep.h"
#include "minigame/ui/tutorial/MinigameHandUI.h"
#include "progress/LessonPosition.h"
#include "progress/SessionData.h"

namespace Tandrel {

void MinigameTest::Open(const std::string& scene, Tutorial tutorial, std::function<void()> setUp) {
  Play(scene);
  Enter(tutorial, setUp);
}

void MinigameTest::Open(void (*build)(Scene&), Tutorial tutorial, std::function<void()> setUp) {
  Play(build);
  Enter(tutorial, setUp);
}

void MinigameTest::OpenAt(const std::string& scene, int level, Tutorial tutorial,
                          std::function<void()> setUp) {
  Open(scene, tutorial, [&] {
    game->flow->entry->onVisit += [this, level] { the<MinigameComplexity>().index(level); };
    if (setUp) setUp();
  });
}

void MinigameTest::OpenInLesson(const std::string& scene, const TandrelDatabase::LessonStep& step) {
  Play([](Scene&) {});
  TandrelBackend::LessonPosition::isLessonRunning->value(true);
  app.scenes.LoadBeside(scene);
  app.Frame();
  Enter(WithoutTutorial, [&] { Lessons::lessonStepVariable->value()->SetLessonStepData(step); });
}

void MinigameTest::Enter(Tutorial tutorial, const std::function<void()>& setUp) {
  game = FindAny<Minigame>();
  ASSERT_TRUE(game);
  stepsEnded = 0;
  _reported.reset();
  Lessons::lessonStepVariable->onValueChanged +=
      {game, [this](Ref<Lessons::LessonStep> step) { stepsEnded += !step; }};
  game->flow->exit->onVisit += [this] { _reported = game->GetBelow<MinigameSession>()->stats(); };
  game->info->isOnboardingFinished(tutorial == WithoutTutorial);
  if (setUp) setUp();

  const Ref<Node> start = game->info->isOnboardingDue() ? game->flow->onBoardingStart : game->flow->gameStart;
  EXPECT_TRUE(RunUntil([&] { return PassScreens(), start->isOnStack(); })) << "The game doesn't start";
}

void MinigameTest::PassScreens() {
  if (!game) return;
  const MinigameFlow& flow = *game->flow;
  for (const Ref<Node>& screen :
       {flow.complexityScreen, flow.handednessScreen, flow.titleScreen, flow.onBoardingEnd, flow.scoreScreen,
        flow.feedbackScreen, flow.ratingScreen}) {
    if (screen->isCurrent()) screen->Next();
  }
}

bool MinigameTest::RunUntil(const std::function<bool()>& condition, float seconds) {
  constexpr int mostWaits = 100;
  if (HasFailure() && ++_waitsSinceFailure > mostWaits)
    throw InvalidOperationError("The test has failed, and might go on for ever");
  for (int left = int(seconds * 60); !condition(); --left) {
    if (left == 0) return false;
    app.Frame();
  }
  return true;
}

bool MinigameTest::WaitForTask() {
  const auto isWaitingForChild = [&] {
    const bool isOpen = !game->flow->isInterrupted() && !game->flow->roundPrompt->isOnStack() &&
                        std::ranges::any_of(game->GetAllBelow<FlowController>(), [](const auto& controller) {
                          return controller->isActiveAndEnabled() && controller->isTaskOpen();
                        });
    return isOpen && !game->timer->isCompleted() && !AudioChannel::GetVOXAudioSource()->isPlaying();
  };
  int frames = 0;  // a voice or a prompt may follow the one before after a frame or two
  const bool hasCome = RunUntil([&] {
    if (isOver()) return true;
    PassScreens();
    frames = isWaitingForChild() ? frames + 1 : 0;
    return frames > 4;
  });
  EXPECT_TRUE(hasCome) << "The game is stuck at " << game->flow->current()->object().name();
  return hasCome && !isOver();
}

bool MinigameTest::WaitForTutorialEnd() {
  return RunUntil([&] { return game->flow->onBoardingEnd->isCurrent(); });
}

bool MinigameTest::IsSaid(const std::string& audioKey) { return FindVoice(audioKey)->isPlaying(); }

bool MinigameTest::IsHandShown() {
  const Ref<MinigameHandUI> handUI = FindAny<MinigameHandUI>();
  return !handUI->hands().empty() && handUI->hands().front()->isActiveAndEnabled();
}

TandrelBackend::MinigameStats MinigameTest::Finish() {
  const auto hasReported = [&] {
    PassScreens();
    if (game && game->flow->helpScreen->isCurrent()) game->flow->helpScreen->PopUntilRemoved();
    return _reported.has_value();
  };
  EXPECT_TRUE(RunUntil(hasReported, 400)) << "The game doesn't end";
  Run(.1f);
  return _reported.value_or(TandrelBackend::MinigameStats());
}

struct MinigameTest::Record {
  TandrelBackend::MinigameStats stats;
  float gaming = 0, literacy = 0;

  int balance() const { return stats.totalCorrectCount - stats.totalErrorCount; }
  bool IsBetterThan(const Record& other) const {
    return balance() > 2 * other.balance() && gaming >= other.gaming && literacy >= other.literacy &&
           other.stats.fastCorrectReadingRating == 0;
  }
  std::string ToString() const {
    return Format("{0} right, {1} wrong, fast reading {2:0.00}, gaming {3:0.00}, literacy {4:0.00}",
                  stats.totalCorrectCount, stats.totalErrorCount, stats.fastCorrectReadingRating, gaming,
                  literacy);
  }
};

MinigameTest::Record MinigameTest::PlayAs(const std::string& scene, const std::function<void()>& child,
                                          const Children& children) {
  using namespace MinigameVariables;
  constexpr int mostTurns = 1000;
  TandrelBackend::lessonSessionData->session.reset();
  shouldUseLiteracyAdaptiveness->value(true);
  Open(scene);
  for (int turn = 0; children.waitForTurn ? children.waitForTurn() : WaitForTask(); ++turn) {
    if (turn == mostTurns) ADD_FAILURE() << "The game doesn't end";
    if (HasFailure()) return {};
    child();
  }
  return {Finish(), gamingAdaptiveness->value(), literacyAdaptiveness->value()};
}

TandrelBackend::MinigameStats MinigameTest::ExpectThatReadingPays(const std::string& scene,
                                                                  const Children& children) {
  const Record reader = PlayAs(scene, children.reader, children);
  SCOPED_TRACE("The reader of " + scene + ": " + reader.ToString());
  EXPECT_GT(reader.balance(), 0);

  for (const auto& [name, child] :
       {std::pair("stubborn child", children.stubborn), {"guesser", children.guesser}}) {
    Record record = PlayAs(scene, child, children);
    // A lucky child can pass for a reader in one game, but not in three in a row.
    for (int games = 1; games < 3 && !reader.IsBetterThan(record); ++games)
      record = PlayAs(scene, child, children);
    EXPECT_TRUE(reader.IsBetterThan(record)) << "The " << name << ": " << record.ToString();
  }

  const Record follower = PlayAs(scene, children.follower, children);
  const bool hasCredit = follower.stats.totalCorrectCount > 0 || follower.gaming > 0 || follower.literacy > 0;
  if (hasCredit || !reader.IsBetterThan(follower))
    ADD_FAILURE() << "A child who only copies the answer that is shown must earn nothing: "
                  << follower.ToString();
  return reader.stats;
}

void MinigameTest::Press(const std::string& look) {
  const Ref<Component> target = Finger::Find(look);
  ASSERT_TRUE(target) << look;
  Finger::Tap(*target);
}

void MinigameTest::PlayWildly(float seconds, unsigned seed) {
  std::mt19937 random(seed);
  const auto between = [&](float low, float high) {
    return std::uniform_real_distribution(low, high)(random);
  };
  const auto closeAll = [&] {
    game->flow->helpScreen->PopUntilRemoved();
    game->flow->gamePause->PopUntilRemoved();
  };
  for (float played = 0; played < seconds && !isOver();) {
    const MinigameFlow& flow = *game->flow;
    const unsigned deed = random() % 40;
    if (flow.isInterrupted()) {
      if (deed < 20) closeAll();
    } else if (deed == 0) {
      app.TellFocus(false);
      app.TellFocus(true);
    } else if (deed == 1) {
      flow.gamePause->Push();
    } else if (deed == 2) {
      flow.helpScreen->Push();
    } else if (deed == 3) {
      if (flow.roundStart->isCurrent()) flow.roundPrompt->Push();
    } else {
      Finger::Tap(View::Current().centre + Vec2{between(-8, 8), between(-5, 3.5f)});  // below the HUD
    }
    const float wait = random() % 3 ? between(0, .05f) : between(0, 1);
    Run(wait);
    played += wait + 1 / 30.f;
    PassScreens();
  }
  Run(.1f);
  if (game) closeAll();
}

}  // namespace Tandrel
