#include "minigames/search-shooters/picker/Galley.h"

#include "app-frame/audio/AudioChannel.h"
#include "app-frame/audio/LoadableVOXAudioEvent.h"
#include "engine/drawing/Sprite.h"
#include "foundation/movement/Gestures.h"

namespace Tandrel::Picker {

static constexpr Vec2 bakersPlace{.9f, .95f};
static constexpr float duckedBy = 5.4f;

Galley::Galley(Canvas& backdrop) {
  backdrop.At(Centre).Add<Image>("galley", 1500);
  _note = backdrop.At(Centre, {252, 172}).Size(270, 256).Add<Panel>(Theme::page);
  _order = _note->Fill(Theme::gap).Add<Image>();
  _note->SetActive(false);

  _baker = At(bakersPlace - Vec2{0, duckedBy}).Add<SkeletonAnimation>("walrus", 7.4f);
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
  if (showsOrders) Listen(_target->onChanged, &Galley::HoldUp);

  Listen(_flow->titleScreen->onLeave, [this] { Duck(false); });
  if (_info->promptMode != MinigamePromptMode::Visual) return;
  Listen(_flow->roundPrompt->onVisit, [this] { Duck(true); });
  Listen(_flow->roundPrompt->onLeave, [this] { Duck(false); });
}

void Galley::Duck(bool value) {
  const Vec2 from = _baker->object().localPosition().xy(), to = bakersPlace - Vec2{0, value ? duckedBy : 0};
  _baker->Animate({.seconds = .4f,
                   .ease = value ? EaseType::EaseInCubic : EaseType::EaseOutBack,
                   .step = [=, this](float share) { _baker->object().localPosition(Blend(from, to, share)); },
                   .aspect = Aspect::Place});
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

void Galley::HoldUp(GameElementRef order) {
  _note->SetActive(order && order->image);
  if (!order) return;
  _baker->SetAnimation("hold-order", false, 2);
  _order->picture(order->image);
  _order->color = order->imageColor;
  Gestures::PopUp(_note->object(), .35f, .6f);
}

}  // namespace Tandrel::Picker
