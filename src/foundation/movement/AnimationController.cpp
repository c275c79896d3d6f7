#include "foundation/movement/AnimationController.h"

#include "engine/core/Time.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Layout.h"

namespace Zelmor {

void AnimationController::Play(AnimationSequence sequence, Event<> onComplete) {
  Stop();
  _routine = StartRoutine(Run(std::move(sequence), std::move(onComplete)));
}

void AnimationController::Stop() { StopRoutine(std::exchange(_routine, nullptr)); }

Routine AnimationController::Run(AnimationSequence sequence, Event<> onComplete) {
  const int startedIn = Time::frame();
  co_await WaitUntilReady();
  for (const auto& animation : sequence) co_await animation->Execute(adapter(), false);
  // A completion that plays the sequence again would otherwise recurse for ever.
  if (Time::frame() == startedIn) co_await NextFrame();
  _routine = nullptr;
  onComplete();
}

void UIAnimationController::OnCreate() {
  if (hideOnAwake) _adapter.SetPosition({1000, 1000});
}

void UIAnimationController::OnFirstFrame() {
  if (customStartPosition) _adapter.SetPosition(*customStartPosition);
  _isInitialized = true;
  if (IsPlaying()) return;
  if (showOnStart) {
    Show();
  } else {
    HideImmediately();
  }
}

Routine UIAnimationController::WaitUntilReady() {
  do {
    co_await NextFrame();
  } while (!_isInitialized);
}

void UIAnimationController::Play(const AnimationInfo& info, const AnimationSequence& steps,
                                 Event<> onComplete) {
  Play(steps, [&info, onComplete = std::move(onComplete)] {
    onComplete();
    info.onAnimationFinish();
  });
  info.onAnimationStart();
}

void UIAnimationController::PlayImmediately(const AnimationInfo& info) {
  info.onAnimationStart();
  PlayImmediately(info.animationSequence);
  info.onAnimationFinish();
}

void UIAnimationController::PlayImmediately(const AnimationSequence& steps) {
  Stop();
  for (const auto& animation : steps) StartRoutine(animation->Execute(_adapter, true));
}

void UICanvasAnimationController::OnEnabled() {
  auto open = [this](bool isOpen) {
    const Ref<CanvasGroup> group = Get<CanvasGroup>();
    group->interactable(isOpen);
    group->blocksRaycasts = isOpen;
  };
  Listen(inAnimation.onAnimationStart, [this] { Get<Canvas>()->enabled(true); });
  Listen(inAnimation.onAnimationFinish, [open] { open(true); });
  Listen(outAnimation.onAnimationStart, [open] { open(false); });
  Listen(outAnimation.onAnimationFinish, [this] { Get<Canvas>()->enabled(false); });
}

void UIElementAnimationController::OnCreate() { _isInteractable = Get<CanvasGroup>()->interactable(); }

void UIElementAnimationController::OnEnabled() {
  Listen(inAnimation.onAnimationStart, [this] { Open(false, true); });
  Listen(inAnimation.onAnimationFinish,
         [this] { Open(onInteractable ? onInteractable(*this) : _isInteractable, true); });
  Listen(outAnimation.onAnimationStart, [this] { Open(false, false); });
}

void UIElementAnimationController::Open(bool isInteractable, bool blocksRaycasts) {
  const Ref<CanvasGroup> group = Get<CanvasGroup>();
  group->interactable(isInteractable);
  if (isHandleRaycastBlocker) group->blocksRaycasts = blocksRaycasts;
}

}  // namespace Zelmor
