#include "minigames/runners-builders/island-hop/VadodErorodudeNavigationUI.h"

#include "app-frame/audio/LoadableVOXAudioEvent.h"
#include "app-frame/scenery/Moving.h"
#include "app-frame/scenery/PlayButton.h"
#include "engine/core/App.h"
#include "engine/drawing/View.h"
#include "minigame/framework/motion/Movers.h"
#include "minigames/runners-builders/island-hop/Archipelago.h"
#include "minigames/runners-builders/island-hop/Route.h"

namespace Tandrel::VadodErorodude {

OffScreenPointer::OffScreenPointer(const std::string& picture) {
  _arrow = At(Centre).Size(2, 2).Add("Arrow");
  const auto tip = _arrow->At(Centre, {104, 0}).Add<Image>("play", 130, Theme::sun);
  tip->Attach<Moving>(Moving::Way{.move = {9, 0}, .seconds = .5f});
  const auto face = At(Centre).Size(150, 150).Add<Panel>(Theme::round.face);
  face->At(Centre, {0, 6}).Add<Image>(picture, 100);  // an icon button would take its colours away
  _button = face->Attach<Button>();
  _button->onClicked += {this, [this] { onPointerClicked(); }};
}

bool OffScreenPointer::isTargetOutOfView() const {
  Rect clear = View::Current().area();
  clear.max.x -= hiddenWidth;
  return targetTransform && !clear.Contains(targetTransform->position().xy());
}

void OffScreenPointer::OnLateFrame() {
  const Rect view = View::Current().area();
  const bool isOutOfView = isTargetOutOfView();
  _arrow->SetActive(isOutOfView);
  _button->SetActive(isOutOfView);
  if (!isOutOfView) return;
  const Vec2 target = targetTransform->position().xy();
  const Vec2 place = Nearest({view.At(borderMin), view.At(borderMax)}, target);
  object().anchoredPosition((place - view.Centre()) * canvasUnitsPerFieldUnit);
  Face(*_arrow, target - view.Centre());
}

VadodErorodudeNavigationUI::VadodErorodudeNavigationUI()
    : sailButton(At(BottomRight).Add<IconButton>("set-sail", Theme::action)),
      stopButton(At(BottomRight).Add<IconButton>("drop-anchor", Theme::otherAction)),
      shipPointer(At(Centre).Size(2, 2).Add<OffScreenPointer>("sailboat")),
      targetPointer(At(Centre).Size(2, 2).Add<OffScreenPointer>("desert-island")) {
  ShowStoppedHUD();
}

void VadodErorodudeNavigationUI::ShowButton(bool isSailing) {
  sailButton->SetActive(!isSailing);
  sailButton->object().localScale(1);  // whoever is quick presses it while it still swells
  stopButton->SetActive(isSailing);
}

void PostObstacleHitUI::Build(Hush& hush) {
  hush.LetDownPuffin({-380, -330}, 520)->SetAnimation("reel", true);
  hush.LetDownWindow({250, 130}, 460, 0x5FD0CF_rgb, .1f)->At(Centre).Add<Image>("spouting-whale", 300);
  hush.Named("Sail on").At(Centre, {250, -300}).Add<PlayButton>()->onClicked += {this, [this] { onNext(); }};
  Speak(Say(FindVoice("vadod.bump.1")));
}

RoutePointer::RoutePointer() {
  _steering->movementSpeed = 4;
  _steering->destinationThreshold = .15f;
  _steering->layerMask = 0;  // its feelers would let it graze a rock, so it is led around them
}

void RoutePointer::StartMoving(Ref<SceneObject> target) {
  if (!isMoving()) _demonstration = StartRoutine(Demonstrate(target));
}

void RoutePointer::StopMoving() {
  if (!isMoving()) return;
  StopRoutine(_demonstration);
  _steering->isActive = false;
  _handUI->Hide();
}

/// The places to steer for in turn: one beside each obstacle that the straight line would graze, then the
/// goal.
static std::vector<Vec2> WayPastObstacles(Vec2 from, Vec2 to) {
  constexpr float clearance = 1.4f;
  const float length = Length(to - from);
  const Vec2 ahead = (to - from) / std::max(length, .01f), across{-ahead.y, ahead.x};
  std::vector<Vec2> way{to};
  for (const Ref<Obstacle>& obstacle : FindAll<Obstacle>()) {
    const Vec2 place = obstacle->object().position().xy();
    const float along = Dot(place - from, ahead), aside = Dot(place - from, across);
    if (obstacle->isActiveAndEnabled() && along > 0 && along < length && std::abs(aside) < clearance)
      way.push_back(place - across * std::copysign(clearance, aside));
  }
  std::ranges::sort(way, {}, [=](Vec2 place) { return Dot(place, ahead); });
  return way;
}

// In the time of a frame it may have passed its goal, and would circle it for ever.
void RoutePointer::OnPhysicsStep() {
  if (_steering->isActive) _steering->hasReachedDestination();
}

Routine RoutePointer::Demonstrate(Ref<SceneObject> target) {
  _handUI->Show();
  while (true) {
    object().position(shipTransform->position());
    _handUI->hand().StartFollow(Ref(&object()));
    co_await Seconds(.5f);
    for (const Vec2 next : WayPastObstacles(object().position().xy(), target->position().xy())) {
      Face(object(), next - object().position().xy());
      _steering->SetDestination(next);
      _steering->isActive = true;
      co_await Until([this] {
        constexpr float margin = 1.5f;  // no port that the edge cuts off lies so near
        return !_steering->isActive ||
               !View::Current().area().Grown(-margin).Contains(object().position().xy());
      });
    }
    _steering->isActive = false;
    co_await Seconds(1);
  }
}

}  // namespace Tandrel::VadodErorodude
