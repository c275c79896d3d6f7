#include "app-frame/scenery/Sea.h"

#include "app-frame/scenery/Moving.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Theme.h"

namespace Tandrel::Scenery {

void OpenSea(Component& canvas, float horizon) {
  canvas.Fill().Add<Panel>(Surface{.top = 0x7CCBEE_rgb, .bottom = 0xFFF3DA_rgb});
  canvas.At(Centre, {-680, 410})
      .Add<Image>("cloud", 120)
      ->Attach<Moving>(Moving::Way{.move = {26, 0}, .seconds = 11});
  canvas.At(Centre, {560, 440})
      .Add<Image>("cloud", 92)
      ->Attach<Moving>(Moving::Way{.move = {-30, 0}, .seconds = 14});
  const auto add = [&](const char* picture, Vec2 place, float height) {
    return canvas.At(Centre, place + Vec2{0, horizon}).Add<Image>(picture, height);
  };
  add("cloud-bank", {-620, 106}, 300);
  add("cloud-bank", {760, 86}, 250);
  canvas.At(Centre, {0, horizon - 850}).Size(3400, 900).Add<Panel>(Surface{.top = Theme::sea});
  add("open-sea", {0, -210}, 420);
}

Ref<Image> Waves(Component& canvas, float crest, Color tint) {
  const float side = std::fmod(std::abs(crest) * .37f, 110.f) - 55;
  const auto waves = canvas.At(Centre, {side, crest - 190}).Add<Image>("swell-near", 420, tint);
  waves->Attach<Moving>(Moving::Way{.move = {side > 0 ? -50.f : 50.f, 5}, .seconds = 3.2f + side * .005f});
  return waves;
}

void Sunbeams(Component& canvas) {
  canvas.At(TopRight).Add<Image>("sunbeams", 900, white.Alpha(.4f))->isLight = true;
}

}  // namespace Tandrel::Scenery
