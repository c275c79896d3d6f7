#include "engine/core/Builder.h"

#include "engine/core/SceneObject.h"

namespace Engine {

Spot Spot::Named(std::string name) const {
  Spot spot = *this;
  spot._name = std::move(name);
  return spot;
}

Spot Spot::At(Anchor anchor, Vec2 offset) const {
  const int column = int(anchor) % 3, row = int(anchor) / 3;
  Spot spot = *this;
  spot._rect.pinned = true;
  spot._rect.anchorMin = spot._rect.anchorMax = spot._rect.pivot = {column / 2.f, 1 - row / 2.f};
  spot._rect.anchoredPosition = offset;
  return spot;
}

Spot Spot::At(Vec3 position) const {
  Spot spot = *this;
  spot._position = position;
  spot._rect.anchoredPosition = position.xy();
  return spot;
}

Spot Spot::Width(float width) const {
  Spot spot = *this;
  spot._rect.size.x = width;
  return spot;
}

Spot Spot::Height(float height) const {
  Spot spot = *this;
  spot._rect.size.y = height;
  return spot;
}

Spot Spot::Grow() const {
  Spot spot = *this;
  spot._rect.grows = true;
  return spot;
}

Spot Spot::Fill(float inset) const {
  Spot spot = *this;
  spot._rect.CoverParent(inset);
  return spot;
}

Ref<SceneObject> Spot::AddObject(const std::string& name) const {
  SceneObject& child = _parent.NewChild(name);
  child.PlaceInParent(_position);
  child._rect = _rect;
  return child;
}

Ref<SceneObject> Spot::Add(std::string name) const {
  Assembly assembly;
  return AddObject(name);
}

}  // namespace Engine
