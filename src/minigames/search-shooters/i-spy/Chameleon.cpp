#include "minigames/search-shooters/i-spy/Chameleon.h"

#include "app-frame/audio/AudioChannel.h"
#include "app-frame/audio/LoadableVOXAudioEvent.h"
#include "engine/core/Time.h"
#include "engine/drawing/Sprite.h"
#include "engine/ui/Layout.h"

namespace Tandrel::DOva {

static constexpr Vec3 aboveBranch{0, .41f, -.05f}, mouth{-1, -.19f};

Chameleon::Chameleon() {
  _figure = Add<SkeletonAnimation>("chameleon", 3.f);
  _figure->SetAnimation("idle", true);

  // The tongue reaches things at any depth, so it is drawn on a canvas before the room.
  const auto canvas = Add<Canvas>(Layer::Screen, -2);
  _tongue = canvas->At(Centre).Add<Line>(17.f);
  _tongue->color = 0xF0627A_rgb;
  _catch = canvas->At(Centre).Add<Image>();
  _catch->SetActive(false);
}

void Chameleon::OnEnableModule() {
  Listen(_logic->onRoundSetUp,
         [this](const DOvaView& view) { _figure->object().position(view.perch + aboveBranch); });
  Listen(_logic->onCorrectEvent, [this] { StartRoutine(Fetch(_logic->data->currentTarget)); });
  for (Event<>* miss : {&_logic->onNoTargetHitClose, &_logic->onDecoyHitClose}) {
    Listen(*miss, [this] { _figure->Act("warm"); });
  }
  for (Event<>* miss : {&_logic->onNoTargetHitFar, &_logic->onDecoyHitFar}) {
    Listen(*miss, [this] { _figure->Act("cold"); });
  }
}

Routine Chameleon::Fetch(Ref<DOvaGameTarget> target) {
  constexpr float outSeconds = .28f, backSeconds = .48f;
  const Mark thing = target->spriteRenderer();
  const Vec2 from = Mark::InWorld(_figure->object().position() + mouth).place().value_or(Vec2());
  const Vec2 to = thing.place().value_or(from);
  const auto reach = [&](float share) {
    _tongue->points = {from, Blend(from, to, Eased(EaseType::EaseInOutQuad, share))};
    _catch->object().anchoredPosition(_tongue->points.back());
    _catch->object().localScale(std::min(1.f, .3f + 2 * share));
  };
  _figure->Act("snatch");
  AudioChannel::Play(FindEffect("dova-tongue"));
  for (float share = 0; share < 1; share += Time::delta() / outSeconds) {
    reach(share);
    co_await NextFrame();
  }

  _catch->picture(target->gameElement()->image);
  _catch->color = target->gameElement()->imageColor;
  _catch->rect().size = thing.size();
  _catch->SetActive(true);
  target->SetActive(false);
  for (float share = 1; share > 0; share -= Time::delta() / backSeconds) {
    reach(share);
    co_await NextFrame();
  }
  _catch->SetActive(false);
  _tongue->points.clear();
}

}  // namespace Tandrel::DOva
