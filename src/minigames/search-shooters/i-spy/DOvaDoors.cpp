#include "minigames/search-shooters/i-spy/DOvaDoors.h"

#include "app-frame/audio/LoadableVOXAudioEvent.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"

namespace Tandrel::DOva {

MinigameSimpleFadeTransition::MinigameSimpleFadeTransition() {
  const auto finish = [this](bool isThere, std::vector<std::function<void()>>& waiting) {
    SetThere(isThere);
    for (const auto& callback : std::exchange(waiting, {})) callback();
  };
  onShowComplete() += {this, [=, this] { finish(true, _afterShow); }};
  onHideComplete() += {this, [=, this] { finish(false, _afterHide); }};
}

void MinigameSimpleFadeTransition::OnCreate() {
  if (shouldHideImmediatelyOnAwake) HideImmediate();
}

void MinigameSimpleFadeTransition::FadeIn(std::function<void()> onComplete) {
  if (onComplete) _afterShow.push_back(std::move(onComplete));
  Show();
}

void MinigameSimpleFadeTransition::FadeIn(float delaySeconds, std::function<void()> onComplete) {
  After(delaySeconds, [=, this] { FadeIn(onComplete); });
}

void MinigameSimpleFadeTransition::FadeOut(std::function<void()> onComplete) {
  if (onComplete) _afterHide.push_back(std::move(onComplete));
  Hide();
}

void MinigameSimpleFadeTransition::FadeOut(float delaySeconds, std::function<void()> onComplete) {
  After(delaySeconds, [=, this] { FadeOut(onComplete); });
}

void MinigameSimpleFadeTransition::SetThere(bool value) {
  canvasGroup()->interactable(value);
  canvasGroup()->blocksRaycasts = value;
  canvasGroup()->alpha = value ? 1 : 0;
}

void SkeletonUIController::OnEnabled() {
  Listen(GetBelow<SkeletonAnimation>()->onComplete, [this](int, const std::string& animation) {
    if (shouldRevertToDefault && animation != defaultAnimation) SetDefault();
  });
}

float SkeletonUIController::SetAnimation(const std::string& animation) {
  for (const Ref<SkeletonAnimation>& figure : GetAllBelow<SkeletonAnimation>())
    figure->SetAnimation(animation);
  return GetBelow<SkeletonAnimation>()->skeleton()->ClipNamed(animation).seconds;
}

DOvaDoorTransitionController::DOvaDoorTransitionController() {
  constexpr Vec2 door{1320, 1500};
  // The cover only dims the room, so that the doors are seen to close over it.
  constexpr Color dusk = (0x2C1A12_rgb).Alpha(.45f);
  _fadeTransition =
      Fill().Add<Panel>(Surface{.top = dusk, .bottom = dusk})->Attach<MinigameSimpleFadeTransition>();

  _skeletonController = Fill().Add<SkeletonUIController>();
  _skeletonController->shouldRevertToDefault = false;
  for (const float side : {-1.f, 1.f}) {
    const auto leaf = _skeletonController->At(Centre, {side * (door.x / 2 - 1), 0})
                          .Add<SkeletonAnimation>("tree-door", door.y);
    leaf->object().localScale({-side, 1, 1});
  }
}

Routine DOvaDoorTransitionController::TransitionRoutine(Routine behindDoors) {
  co_await CloseTransitionOnly();
  co_await std::move(behindDoors);
  co_await Seconds(3);
  while (!shouldOpenImmediately) co_await NextFrame();
  co_await OpenTransitionOnly();
}

Routine DOvaDoorTransitionController::CloseTransitionOnly() {
  _fadeTransition->FadeIn();
  AudioChannel::Play(FindEffect("dova-doors-close"));
  co_await Seconds(_skeletonController->SetAnimation("closing"));
  AudioChannel::Play(FindEffect("dova-rummage"));
  Peep();
}

Routine DOvaDoorTransitionController::OpenTransitionOnly() {
  _fadeTransition->FadeOut();
  AudioChannel::Play(FindEffect("dova-doors-open"));
  co_await Seconds(1);
  co_await Seconds(_skeletonController->SetAnimation("opening"));
}

void DOvaDoorTransitionController::SetToClosedImmediately() {
  _fadeTransition->ShowImmediate();
  _skeletonController->SetAnimation("empty");
}

}  // namespace Tandrel::DOva
