#include "minigames/cards-memory/pinball/Crab.h"

#include "engine/core/MoveTowards.h"
#include "engine/core/Time.h"
#include "engine/drawing/Particles.h"
#include "engine/drawing/SkeletonAnimation.h"
#include "engine/drawing/Sprite.h"

namespace Tandrel::Pinball {

constexpr float showSeconds = 1.2f, homewardSpeed = 16;
constexpr float rim = 1.05f;
constexpr int legsTrack = 1;
constexpr Color dim = 0xCCD6E4_rgb;

Crab::Crab(const std::string& figure)
    : _tint(Attach<TintGroup>(white)),
      _pearl(Add<Sprite>("pearl", .8f)),
      _figure(Add<SkeletonAnimation>(figure, 3)),
      _sparkle(At({0, rim}).Add<Particles>(ParticleStyles::sparkle)) {
  _pearl->color = white.Alpha(0);
  _pearl->order = 8;
  _figure->Get<SortingGroup>()->order = 9;
  _sparkle->order = 10;
  _figure->SetAnimation("idle", true);
}

void Crab::ShowCatch(bool isRight) {
  _staysFor = showSeconds;
  _walksFor = 0;
  Walk();  // undoes the jump home that the parent cup has just made
  _figure->Act(isRight ? "catch" : "spill");
  if (isRight) _sparkle->Play();

  const auto hop = [](float t) { return Vec3(0, rim + 1.1f * std::abs(std::sin(2 * pi * t)) * (1 - t)); };
  const auto roll = [](float t) { return Vec3(-2.2f * t, rim + 2.4f * t - 4.4f * t * t); };
  Animate({.seconds = showSeconds, .step = [=, this](float t) {
             _pearl->object().localPosition(isRight ? hop(t) : roll(t));
             _pearl->color = white.Alpha(Clamp01(6 * (1 - t)));
           }});
}

void Crab::OnLateFrame() {
  _staysFor -= Time::delta();
  Walk();
  const Color light = isDimmed && _staysFor < 0 ? dim : white;
  _tint->color = Blend(_tint->color, light, Clamp01(12 * Time::delta()));
}

void Crab::Walk() {
  const Vec3 cup = object().parent()->position();
  const float before = _x;
  if (isHeld) {
    _x = cup.x;
  } else if (_staysFor < 0) {
    _x = MoveTowards(_x, cup.x, homewardSpeed * Time::delta());
  }
  object().position({_x, cup.y});

  _walksFor = std::abs(_x - before) > .001f ? .15f : _walksFor - Time::delta();
  if (_walksFor <= 0) {
    _figure->ClearTrack(legsTrack);
  } else if (_figure->animation(legsTrack).empty()) {
    _figure->SetAnimation("scuttle", true, legsTrack);
  }
}

}  // namespace Tandrel::Pinball
