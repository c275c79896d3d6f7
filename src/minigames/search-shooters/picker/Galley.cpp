#include "minigames/search-shooters/picker/Galley.h"

#include "app-frame/audio/AudioChannel.h"
#include "app-frame/audio/LoadableVOXAudioEvent.h"
#include "engine/drawing/Sprite.h"
#include "foundation/movement/Gestures.h"

namespace Tandrel::Picker {

Galley::Galley(Canvas& backdrop) {
  backdrop.At(Centre).Add<Image>("galley", 1500);
  _note = backdrop.At(Centre, {-450, 88}).Size(280, 256).Add<Panel>(Theme::page);
  _order = _note->Fill(Theme::gap).Add<Image>();
  _note->SetActive(false);

  _baker = At({.9f, .95f}).Add<SkeletonAnimation>("walrus", 7.4f);
  _baker->SetAnimation("as-baker", false, 1);
  _baker->SetAnimation("idle", true);
  At({0, -4.5f}).Add<Sprite>("galley-counter", 8.2f)->order = 2;
  _sparkle = Add<Particles>(ParticleStyles::sparkle);
  _sparkle->layer = Layer::Screen;
  _sparkle->order = 1;
}

void Galley::OnEnableModule() {
  Listen(_logic->onCorrectTarget, &Galley::Cheer);
  Listen(_logic->onErrorTarget, &Galley::Puzzle);
  if (showsOrders) Listen(_target->onChanged, &Galley::PinUp);
}

void Galley::Cheer() {
  _baker->Act("cheer");
  _logic->picked()->Hop();
  _sparkle->object().position(_logic->picked()->object().position() + Vec3(0, 1));
  _sparkle->Play();
  AudioChannel::Play(FindEffect("picker-served"), 1);
}

void Galley::Puzzle() {
  _baker->Act("puzzled");
  _logic->picked()->Wobble();
}

void Galley::PinUp(GameElementRef order) {
  _note->SetActive(order && order->image);
  if (!order) return;
  _order->picture(order->image);
  _order->color = order->imageColor;
  Gestures::PopUp(_note->object(), .35f, .6f);
}

}  // namespace Tandrel::Picker
