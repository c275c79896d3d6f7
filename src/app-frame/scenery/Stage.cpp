#include "app-frame/scenery/Stage.h"

#include "app-frame/scenery/Moving.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Theme.h"

namespace Tandrel {

Stage::Stage(Component& canvas, float opening) : canvas(canvas) {
  canvas.At(Bottom, {0, -130}).Add<Image>("stage", 420);
  left = canvas.At(Bottom).Add<Image>("curtain", 1340);
  right = canvas.At(Bottom).Add<Image>("curtain", 1340);
  Open(opening);
  right->object().localScale({-1, 1, 1});
  valance = canvas.At(Top, {0, 40}).Add<Image>("valance", 250);
}

Ref<SceneObject> Stage::AddFloor() const {
  const auto floor = canvas.At(Bottom).Size(1920, 1080).Add("Floor");
  floor->siblingIndex(valance->object().siblingIndex());
  return floor;
}

void Stage::Open(float opening) const {
  const float aside = Blend(744.f, 1500.f, opening);
  left->object().anchoredPosition({-aside, 190});
  right->object().anchoredPosition({aside, 190});
}

void Stage::Seat() const {
  const char* crew[] = {"bear", "rabbit-face", "fox", "panda", "koala", "cat-face", "dog-face"};
  for (int i = 0; i < 7; ++i) {
    canvas.At(Bottom, {(i - 3) * 290.f, -136 - 16.f * (i % 2)})
        .Add<Image>(crew[i], 250, 0x1A0A1C_rgb)
        ->Attach<Moving>(
            Moving::Way{.move = {6, 0}, .turn = 3, .seconds = 1.6f + .3f * (i % 3), .delay = .2f * i});
  }
}

Footlights::Footlights() {
  constexpr int count = 9;
  for (int i = 0; i < count; ++i) {
    const Vec2 place{(i - (count - 1) / 2.f) * 206, 74};
    const auto glow = At(Bottom, place + Vec2{0, -60}).Add<Image>("glow", 330, Theme::lamplight);
    glow->isLight = true;
    glow->Attach<Moving>(Moving::Way{.swell = .06f, .seconds = .7f + .1f * (i % 4)});
    _glows.push_back(glow);
    _lamps.push_back(At(Bottom, place).Add<Image>("shell-lamp", 92));
  }
  Light(0);
}

void Footlights::Light(float share) {
  for (size_t i = 0; i < _lamps.size(); ++i) {
    const float flame = Clamp01(share * _lamps.size() - i);
    _glows[i]->color = Theme::lamplight.Alpha(flame * Theme::lamplight.a);
    _lamps[i]->color = Blend(0x8C7488_rgb, white, flame);
  }
}

}  // namespace Tandrel
