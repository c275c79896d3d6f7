#include "app-frame/scenery/Rope.h"

#include "app-frame/scenery/Moving.h"
#include "engine/ui/Label.h"
#include "engine/ui/Theme.h"

namespace Tandrel {

Rope::Rope(float width, Vec2 from, Vec2 to, float sag) : Line(width), _from(from), _to(to), _sag(sag) {
  color = Theme::rope;
  constexpr int pieces = 32;
  for (int i = 0; i <= pieces; ++i) points.push_back(PointAt(float(i) / pieces));
}

Vec2 Rope::PointAt(float share) const {
  return Blend(_from, _to, share) - Vec2{0, 4 * _sag * share * (1 - share)};
}

std::vector<Ref<SceneObject>> HangBunting(SceneObject& parent, Vec2 from, Vec2 to, float sag,
                                          const std::vector<std::string>& letters, int count, float begin,
                                          float end) {
  constexpr int amber = 1;
  TextStyle ink = Theme::title;
  const auto rope = parent.At(Centre).Add<Rope>(7, from, to, sag);
  std::vector<Ref<SceneObject>> pennants;
  for (int i = 0; i < count; ++i) {
    const float share = Blend(begin, end, (i + .6f) / (count + .2f));
    const auto pennant = parent.At(Centre, rope->PointAt(share)).Size(2, 2).Add("Pennant");
    const bool isKnown = i < int(letters.size());
    const auto cloth = pennant->At(Centre, {0, -54})
                           .Add<Image>("pennant", 118, isKnown ? Theme::bright[i % 6] : Theme::linen);
    if (isKnown) {
      ink.color = i % 6 == amber ? Theme::ink : white;  // white would be lost on amber
      ink.size = Theme::title.size * 3 / (2 + letters[i].size());
      cloth->At(Centre, {0, 10 + 4.f * letters[i].size()}).Add<Label>(letters[i], ink);
    }
    pennant->Attach<Moving>(Moving::Way{.turn = 5, .seconds = 1.3f + .17f * (i % 4), .delay = .13f * i});
    pennants.push_back(pennant);
  }
  return pennants;
}

}  // namespace Tandrel
