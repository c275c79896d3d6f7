#include "engine/drawing/Particles.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/drawing/Painter.h"
#include "engine/drawing/Picture.h"

namespace Engine {

namespace ParticleStyles {

using Form = ParticleStyle::Form;

constexpr Color sun = 0xFFC93C_rgb, coral = 0xFF7A59_rgb, leaf = 0x5FBE73_rgb, sea = 0x3FB8C4_rgb,
                lilac = 0xA78BDA_rgb;

const ParticleStyle sparkle{.form = Form::Star,
                            .colors = {sun, 0xFFE9A8_rgb, white, coral},
                            .size = .7f,
                            .growth = .2f,
                            .count = 20,
                            .life = .8f,
                            .speed = 7,
                            .drag = 3};
const ParticleStyle confetti{.form = Form::Paper,
                             .colors = {sun, coral, leaf, sea, lilac},
                             .size = .36f,
                             .count = 110,
                             .seconds = .35f,
                             .life = 3,
                             .speed = 13,
                             .spread = 110,
                             .gravity = 7,
                             .drag = 1.6f};
const ParticleStyle puff{
    .colors = {white.Alpha(.85f)}, .size = .6f, .growth = 2.4f, .count = 12, .life = .5f, .speed = 2.6f};
const ParticleStyle dust{.colors = {(0xF2E3C9_rgb).Alpha(.8f)},
                         .size = .16f,
                         .growth = 2.5f,
                         .count = 14,
                         .isEndless = true,
                         .life = .5f,
                         .speed = .9f,
                         .spread = 120};
const ParticleStyle firework{.form = Form::Star,
                             .colors = {sun, coral, sea, lilac, white},
                             .size = .55f,
                             .growth = .3f,
                             .count = 60,
                             .life = 1.4f,
                             .speed = 8,
                             .gravity = 2,
                             .drag = 2.2f};

}  // namespace ParticleStyles

void Particles::Play(bool withChildren) {
  _isPlaying = true;
  _time = _emitted = 0;
  if (!withChildren) return;
  for (const auto& child : object().children()) {
    for (const Ref<Particles>& below : child->GetAllBelow<Particles>()) below->Play(false);
  }
}

void Particles::Stop(bool withChildren) {
  _isPlaying = false;
  if (!withChildren) return;
  for (const auto& child : object().children()) {
    for (const Ref<Particles>& below : child->GetAllBelow<Particles>()) below->Stop(false);
  }
}

void Particles::OnDeactivated() {
  _isPlaying = false;
  _particles.clear();
}

void Particles::OnFrame() {
  for (Particle& particle : _particles) particle.age += Time::delta();
  std::erase_if(_particles, [&](const Particle& particle) { return particle.age >= style.life; });
  if (!_isPlaying) return;
  _time += Time::delta();
  const float passed = _time - startDelay;
  if (passed < 0) return;
  const bool isAll = !style.isEndless && passed >= style.seconds;
  const int due = style.isEndless ? int(passed * style.count)
                  : isAll         ? style.count
                                  : int(passed / style.seconds * style.count);
  while (_emitted < due) Emit();
  if (isAll) _isPlaying = false;
}

void Particles::Emit() {
  ++_emitted;
  const Matrix& place = object().ToWorld();
  const float angle = (90 + Random::Range(-.5f, .5f) * style.spread) * pi / 180;
  const Vec3 way = Normalized(place.Turn({std::cos(angle), std::sin(angle), 0}));
  auto anyTurn = [] { return Random::Range(-400.f, 400.f); };
  _particles.push_back({.start = place.origin,
                        .velocity = way * style.speed * Random::Range(.35f, 1.f),
                        .turn = {anyTurn(), anyTurn(), anyTurn() / 2},
                        .color = style.colors[Random::Range(0, int(style.colors.size()))],
                        .size = style.size * Random::Range(.6f, 1.f),
                        .age = 0});
}

void Particles::Draw(Painter& painter) const {
  const PictureRef spark = FindPicture("spark");
  for (const auto& [start, velocity, turn, own, size, age] : _particles) {
    const float share = age / style.life;
    const float slowed = (1 - std::exp(-style.drag * age)) / style.drag;
    const Vec3 position = start + velocity * slowed - Vec3(0, style.gravity * (age - slowed) / style.drag);
    const float side = size * Blend(1.f, style.growth, share);
    const Color shown = (own * color).Alpha(std::min(1.f, (1 - share) * 3));
    const Rect area = Rect::Around({}, {side, side});
    switch (style.form) {
      case ParticleStyle::Form::Disc:
        painter.place = {.origin = position};
        painter.Draw({.top = shown, .radius = side}, area);
        break;
      case ParticleStyle::Form::Paper:
        painter.place = Matrix::Placement(position, Quaternion::FromAngles(turn * age), {1, .6f, 1});
        painter.Draw({.top = shown, .radius = side * .1f}, area);
        break;
      case ParticleStyle::Form::Star:
        painter.place = Matrix::Placement(position, Quaternion::FromAngles({0, 0, turn.z * age}), {1, 1, 1});
        painter.Draw(spark->texture(), area, spark->source(), shown);
        break;
    }
  }
}

}  // namespace Engine
