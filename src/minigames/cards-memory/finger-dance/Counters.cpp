#include "minigames/cards-memory/finger-dance/Counters.h"

#include "engine/core/Time.h"
#include "engine/drawing/Line.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Theme.h"
#include "foundation/movement/Sway.h"

namespace Tandrel::FingerDance {

void Bulbs::Show(int danced, int count) {
  while (std::ssize(_bulbs) < count) {
    const auto bulb = _bulbs.emplace_back(Add<Sprite>("bulb", 1));
    bulb->At({0, .4f}).Add<Line>(.06f, std::vector<Vec2>{{0, 0}, {0, 3.2f}})->color = 0x1F1A45_rgb;
    const auto glow = bulb->At({0, -.12f}).Add<Sprite>("glow", 2.2f);
    glow->color = Theme::sun.Alpha(.55f);
    glow->isLight = true;
  }
  const float apart = std::min(1.1f, 9.f / float(count));
  for (int i = 0; i < std::ssize(_bulbs); ++i) {
    _bulbs[i]->SetActive(i < count);
    _bulbs[i]->object().localPosition({apart * (float(i) - float(count - 1) / 2), 0});
    _bulbs[i]->color = i < danced ? Theme::sun : 0x8A7BB4_rgb;
    _bulbs[i]->object().children().back()->SetActive(i < danced);
  }
}

Barrel::Barrel(const std::string& animalPicture) {
  At({0, -1.4f}).Add<Sprite>("glow", 3.6f)->color = Theme::ink.Alpha(.6f);
  At({0, 1.02f}).Add<Sprite>("barrel-inside", .7f);
  _animal = Add<Sprite>(animalPicture, 1.7f);
  At({0, -.25f}).Add<Sprite>("barrel", 2.6f);
}

void Barrel::Show(int danced, int count) {
  while (std::ssize(_glows) < count) {
    _glows.emplace_back(Add<Sprite>("glow", 1.9f))
        ->Size(.56f, .56f)
        .Add<Panel>(Surface{.top = white, .radius = 99, .border = 0x5A2F34_rgb, .borderWidth = 6});
  }
  const int rows = count > 4 ? 2 : 1, perRow = (count + rows - 1) / rows;
  const float apart = std::min(.72f, 2.2f / float(perRow));
  for (int i = 0; i < std::ssize(_glows); ++i) {
    Sprite& glow = *_glows[i];
    glow.SetActive(i < count);
    const float x = apart * (float(i % perRow) - float(perRow - 1) / 2);
    const float y = rows == 1 ? -.4f : i < perRow ? -.05f : -.65f;
    glow.object().localPosition({x, y + .14f * x * x});  // round the barrel's belly
    glow.object().localScale(std::min(1.f, apart / .62f));
    glow.color = (0xFFD45A_rgb).Alpha(i < danced ? .9f : 0);
    glow.GetBelow<Panel>()->color = i < danced ? 0xFFE27A_rgb : 0x8A5A5E_rgb;
  }
}

void Barrel::OnFrame() {
  const bool isGlad = mood == Mood::Glad;
  const float beat = std::abs(Sway(isGlad ? 6 : 3, object().position().x));
  const float wanted = mood == Mood::Ducking ? -.55f : beat * (isGlad ? .45f : .14f);
  _height = Blend(_height, wanted, std::min(1.f, 14 * Time::delta()));
  _animal->object().localPosition({0, 1.4f + _height});
}

}  // namespace Tandrel::FingerDance
