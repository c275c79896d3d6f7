#include "engine/drawing/Visual.h"

#include "engine/drawing/Appearance.h"

namespace Engine {

void Visual::size(Vec2 value) {
  RectTransform& held = rect();
  held.size = value;
  object().bounds = Rect{{}, value}.Moved(-(value * held.pivot));
}

void Visual::Appear(Appearance& appearance) const { appearance.visuals.push_back(this); }
void SortingGroup::Appear(Appearance& appearance) const { appearance.sorting = this; }
void Mask::Appear(Appearance& appearance) const { appearance.mask = this; }

void GreyscaleGroup::Appear(Appearance& appearance) const {
  appearance.grey = std::max(appearance.grey, amount);
}

void OneSided::Appear(Appearance& appearance) const {
  const auto& [x, y, z, origin] = appearance.place;
  const float facing = z.z != 0 ? z.z : Cross(x, y).z;  // flat objects have no z
  if (facing < 0) appearance.alpha = 0;
}

}  // namespace Engine
