#include "minigames/cards-memory/pinball/Necklace.h"

#include "app-frame/audio/AudioChannel.h"
#include "app-frame/audio/LoadableVOXAudioEvent.h"
#include "engine/drawing/Line.h"
#include "engine/drawing/Particles.h"
#include "engine/drawing/Sprite.h"
#include "engine/ui/Theme.h"

namespace Tandrel::Pinball {

constexpr int pearlCount = 10;
constexpr float pearlSize = .5f;

/// The point at that share of the thread, which runs from the top once round. The loop is narrower at the
/// top.
static Vec2 AlongThread(float share) {
  const float angle = 2 * pi * share;
  return {-.95f * std::sin(angle) * (1 - .3f * std::cos(angle)), 1.2f * std::cos(angle)};
}

Necklace::Necklace() {
  const auto thread = Add<Line>(.05f);
  thread->color = Theme::sun;
  for (int i = 0; i <= 40; ++i) thread->points.push_back(AlongThread(float(i) / 40));
  At(AlongThread(0)).Add<Sprite>("star", .7f);
  for (int i = 0; i < pearlCount; ++i) {
    const auto place = At(AlongThread(.13f + .74f * float(i) / (pearlCount - 1))).Add("Place");
    place->Add<Sprite>("pearl", .16f)->color = Theme::sun;
    _places.push_back(place);
  }
}

void Necklace::Thread(Vec3 from) {
  const Ref<SceneObject> place = _places.at(_count++);
  After(1, [=] {
    const auto pearl = place->Add<Sprite>("pearl", pearlSize);
    pearl->order = 13;
    const auto fly = [=](float t) {
      pearl->object().position(Blend(from, place->position(), t) + Vec3(0, 4 * t * (1 - t)));
      pearl->object().localScale(Blend(1.6f, 1.f, t));
    };
    fly(0);
    pearl->Animate({.seconds = .7f, .ease = EaseType::EaseInOutSine, .step = fly});
  });
  if (isFull()) After(1.7f, [this] { Celebrate(); });
}

void Necklace::Celebrate() {
  AudioChannel::Play(FindEffect("star"));
  Add<Particles>(ParticleStyles::confetti)->Play();
}

}  // namespace Tandrel::Pinball
