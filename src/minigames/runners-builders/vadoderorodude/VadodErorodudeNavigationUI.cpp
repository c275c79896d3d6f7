#include "minigames/runners-builders/vadoderorodude/VadodErorodudeNavigationUI.h"

#include "app-frame/audio/LoadableVOXAudioEvent.h"
#include "app-frame/scenery/Moving.h"
#include "app-frame/scenery/PlayButton.h"
#include "engine/drawing/View.h"
#include "minigame/framework/motion/Movers.h"
#include "minigames/runners-builders/vadoderorodude/Route.h"

namespace Tandrel::VadodErorodude {

OffScreenPointer::OffScreenPointer(const std::string& picture) {
  _arrow = At(Centre).Size(2, 2).Add("Arrow");
  const auto tip = _arrow->At(Centre, {92, 0}).Add<Image>("play", 76, Theme::paper);
  tip->Attach<Moving>(Moving::Way{.move = {7, 0}, .seconds = .5f});
  _button = At(Centre).Add<IconButton>(picture);
  _button->onClicked += {this, [this] { onPointerClicked(); }};
}

void OffScreenPointer::OnLateFrame() {
  const Rect view = View::Current().area();
  const bool isOutOfView = targetTransform && !view.Contains(targetTransform->position().xy());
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
  _steering->layerMask = 0;  // the channel is straight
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

Routine RoutePointer::Demonstrate(Ref<SceneObject> target) {
  _handUI->Show();
  while (true) {
    object().position(shipTransform->position());
    Face(object(), (target->position() - object().position()).xy());
    _handUI->hand().StartFollow(Ref(&object()));
    co_await Seconds(.5f);
    _steering->SetDestination(target->position());
    _steering->isActive = true;
    co_await Until([this] {
      return _steering->hasReachedDestination() || !View::Current().area().Contains(object().position().xy());
    });
    _steering->isActive = false;
    co_await Seconds(1);
  }
}

}  // namespace Tandrel::VadodErorodude
