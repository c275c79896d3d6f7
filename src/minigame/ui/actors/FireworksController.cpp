#include "minigame/ui/actors/FireworksController.h"

#include "app-frame/audio/AudioChannel.h"
#include "engine/core/Random.h"
#include "engine/drawing/Particles.h"
#include "engine/drawing/Sprite.h"
#include "foundation/collections/ListExtensions.h"

namespace Tandrel {

Firework::Firework(Color color, float height)
    : _color(color),
      _flash(Add<Sprite>("glow", height * 1.7f)),
      _burst(Add<Sprite>("firework-burst", height)),
      _sparks(Add<Particles>(ParticleStyles::firework)) {
  _sparks->style.colors = {color, white, 0xFFE9A0_rgb};
  _sparks->style.count = 26;
  _sparks->style.size = .42f;
  _sparks->style.speed = height * 1.3f;
  for (const Ref<Sprite>& each : {_flash, _burst}) {
    each->color = color.Alpha(0);
    each->isLight = true;
  }
}

void Firework::Play() {
  _sparks->Play();
  Animate({.seconds = 1.6f,
           .step =
               [this](float share) {
                 const float grown = Eased(EaseType::EaseOutCubic, std::min(1.f, share * 1.6f));
                 _burst->object().localScale(.1f + .9f * grown);
                 _burst->color =
                     Blend(white, _color, std::min(1.f, share * 2.5f)).Alpha(1 - share * share * share);
                 _flash->color = _color.Alpha(.75f * (1 - share));
               },
           .aspect = Aspect::Look});
}

FireworksController::FireworksController(const std::vector<Vec2>& places, float height) {
  constexpr Color colors[] = {0xFF8A7A_rgb, 0x7FEBE6_rgb, 0xFFD84A_rgb, 0xC9A2FF_rgb, 0x9BF08A_rgb};
  for (const Vec2 place : places) {
    _fireworks.push_back(
        At(Vec3(place)).Add<Firework>(colors[_fireworks.size() % std::size(colors)], height));
  }
}

void FireworksController::PlayFireworks(int count, Event<> onComplete) {
  StopRoutine(_show);
  _isFireworksPlaying = true;
  _show = StartRoutine(PlayFireworksRoutine(count, std::move(onComplete)));
}

Routine FireworksController::PlayFireworksRoutine(int count, Event<> onComplete) {
  for (; count > 0; --count) {
    PlayFirework();
    co_await Seconds(fireworksPlayDelay);
  }
  _isFireworksPlaying = false;
  onComplete();
}

void FireworksController::PlayFirework() {
  const int count = int(_fireworks.size());
  int index;
  do {
    index = Random::Range(0, count);
  } while (index == _lastFireworkPlayIndex && count > 1);
  _lastFireworkPlayIndex = index;
  ItemAt(_fireworks, index)->Play();
  AudioChannel::Play(fireworkSFX);
}

}  // namespace Tandrel
