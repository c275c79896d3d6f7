#include "teamplay/search/StarFriend.h"

#include "app-frame/scenery/Moving.h"
#include "engine/drawing/Line.h"
#include "engine/drawing/Sprite.h"
#include "engine/physics/Collider.h"
#include "foundation/movement/Gestures.h"

namespace Tandrel::Multiplayer {

static constexpr float ringRadius = 1.25f;

StarFriend::StarFriend() : _figure(Add("Figure")) {
  Attach<CircleCollider>(ringRadius)->isTrigger = true;
  const auto glow = _figure->Add<Sprite>("glow", 4);
  glow->color.a = .3f;
  glow->isLight = true;
  AddStars();
  _picture = _figure->Add<Sprite>("bright-star", pictureHeight);
  _picture->Attach<Moving>(Moving::Way{.turn = 4, .seconds = Random::Range(1.2f, 1.8f)});
}

void StarFriend::AddStars() {
  constexpr int count = 7;
  std::vector<Vec2> ring;
  for (int i = 0; i < count; ++i) {
    const float angle = (i + Random::Range(-.2f, .2f)) * 2 * pi / count;
    ring.push_back(Vec2{std::cos(angle), std::sin(angle)} * ringRadius * Random::Range(.98f, 1.08f));
    _figure->At(Vec3(ring.back()))
        .Add<Sprite>("bright-star", .42f)
        ->Attach<Moving>(Moving::Way{.swell = .45f, .seconds = Random::Range(.8f, 1.3f)});
  }
  ring.push_back(ring.front());
  _figure->Add<Line>(.024f, ring)->color = (0xDCE6FF_rgb).Alpha(.5f);
}

void StarFriend::OnFirstFrame() { Gestures::PopUp(*_figure, .5f); }

void StarFriend::Refresh() {
  if (gameElement()) _picture->picture(gameElement()->image);
}

void StarFriend::Shake() {
  Animate({.seconds = .6f,
           .step = [this](float t) { _figure->localAngles({0, 0, 18 * (1 - t) * std::sin(6 * pi * t)}); },
           .aspect = Aspect::Turn});
}

void StarFriend::GoOut(float delay) {
  Animate({.seconds = .35f,
           .ease = EaseType::EaseInBack,
           .step = [this](float t) { _figure->localScale(1 - t); },
           .delay = delay});
}

}  // namespace Tandrel::Multiplayer
