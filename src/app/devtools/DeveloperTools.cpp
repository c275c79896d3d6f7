#include "app/devtools/DeveloperTools.h"

#include "engine/core/App.h"
#include "lessons/flow/LessonAssessor.h"
#include "lessons/flow/LessonFlow.h"
#include "lessons/flow/screens/JourneyScreens.h"
#include "minigame/models/MinigameAdaptiveness.h"
#include "minigame/models/MinigameComplexity.h"
#include "minigame/models/MinigameSession.h"
#include "minigame/models/MinigameTimerWithGracePeriod.h"
#include "minigame/steps/LessonStep.h"
#include "minigames/search-shooters/assessment/SceneSequenceLoader.h"
#include "progress/LessonPosition.h"
#include "progress/LibraryVariables.h"

namespace Tandrel {

using namespace Lessons;

void DeveloperTools::OnEnabled() { Listen(App::Current().scenes.onLoaded, &DeveloperTools::Follow); }

void DeveloperTools::OnDisabled() {
  LibraryVariables::shouldOverrideBookSelection->value(false);
  LibraryVariables::shouldOverrideProgressNumber->value(false);
}

void DeveloperTools::Follow(Ref<Scene> scene) {
  const auto flow = scene->root().GetBelow<MinigameFlow>();
  if (!flow) return;
  // The toggles apply after the learner's record has been read, and before the complexities are offered.
  flow->initialize->onVisit += {this, &DeveloperTools::ApplyToggles};
  flow->entry->onVisit += {this, [this] {
                             ApplyToggles();
                             const auto session = FindAny<MinigameSession>();
                             if (_isUnlockComplexities && session) session->object().Destroy();
                           }};
}

void DeveloperTools::isSkipOnBoarding(bool value) {
  _isSkipOnBoarding = value;
  ApplyToggles();
}

void DeveloperTools::isUnlockComplexities(bool value) {
  _isUnlockComplexities = value;
  ApplyToggles();
}

void DeveloperTools::ApplyToggles() {
  const bool isTriedOut = LessonPosition::isTriedOut->value();
  const auto info = FindAny<MinigameInfo>();
  if (info && (_isSkipOnBoarding || isTriedOut)) info->hasOnBoarding = false;
  const auto complexity = FindAny<MinigameComplexity>();
  if (complexity && (_isUnlockComplexities || isTriedOut)) {
    complexity->hasUnlockedTricky(true);
    complexity->hasUnlockedCrazy(true);
  }
}

void DeveloperTools::NextLessonFlow() {
  if (const auto flow = FindAny<LessonFlow>()) flow->GetBelow<FlowTree>()->Next();
}

// A tutorial that is passed over counts as skipped, so that it stays new to the learner.
void DeveloperTools::NextGameFlow() {
  const auto flow = FindAny<MinigameFlow>();
  if (!flow || !flow->current()) return;
  const Ref<Node> played[] = {flow->onBoardingStart, flow->gameStart, flow->roundStart};
  if (std::ranges::count(played, flow->current())) MinigameVariables::didSkip->value(true);
  flow->current()->Next();
}

// The early nodes are left alone: before its title a game has no content, and hasn't chosen its flow
// controller.
void DeveloperTools::ForceOnboarding() {
  const auto flow = FindAny<MinigameFlow>();
  if (!flow) return;
  const Ref<Node> early[] = {flow->initialize, flow->complexityScreen, flow->handednessScreen,
                             flow->loadLoadables};
  if (!std::ranges::count(early, flow->current())) flow->onBoardingStart->Set();
}

void DeveloperTools::SetLessonTime() {
  if (const auto rest = FindAny<LessonCooldownScreen>()) rest->FastForward();
}

void DeveloperTools::SkipLessonStep() {
  if (const auto flow = FindAny<MinigameFlow>()) {
    if (!flow->isOver()) MinigameVariables::didSkip->value(true);
    return flow->exit->Set();
  }
  if (const auto step = FindAny<Lessons::LessonStep>()) step->EndLessonStep();
}

void DeveloperTools::ForceFinishLesson() {
  if (!lessonStepVariable->value() || !FindAny<LessonFlow>()) return;
  lessonAssessor->OnForceFinishLesson();
  SkipLessonStep();
}

void DeveloperTools::SetGameTime() {
  if (const auto timer = FindAny<MinigameTimerWithGracePeriod>()) timer->Set(5);
}

void DeveloperTools::SetGamingAdaptiveness(float value) {
  if (const auto adaptiveness = FindAny<MinigameAdaptiveness>()) adaptiveness->adaptiveness(value);
}

void DeveloperTools::SkipProgressCheckerSection() {
  if (const auto sequence = FindAny<ReadingAssessor::SceneSequenceLoader>()) sequence->LoadNextScene();
}

void DeveloperTools::ReloadActiveScene() {
  Scenes& scenes = App::Current().scenes;
  const Ref<Scene> active = scenes.active();
  if (!active) return;
  if (!scenes.hasSeveral()) return void(scenes.Load(active->name()));
  scenes.Unload(active);
  scenes.LoadBeside(active->name(), true)->onCompleted += [] {
    // A lesson hands a step its content only when the step starts, so the reloaded scene needs that again.
    const auto step = lessonStepVariable->value();
    if (step && FindAny<LessonFlow>()) step->AtEndOfFrame([] { lessonAssessor->OnLessonStepStart(); });
  };
}

}  // namespace Tandrel
