#include "engine/core/Builder.h"

#include <unordered_map>

#include "engine/core/SceneObject.h"

namespace Engine {

Spot::Spot(SceneObject& parent) : _parent(parent) {}
Spot::Spot(const Spot&) = default;
Spot::~Spot() = default;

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

Spot Spot::Size(float width, float height) const { return Width(width).Height(height); }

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

SceneObject& Spot::AddObject(const std::string& name) const {
  SceneObject& child = _parent.NewChild(name);
  child.PlaceInParent(_position);
  child._rect = _rect;
  return child;
}

SceneObject& Spot::AddObjectFor(const std::type_info& type) const {
  if (!_name.empty()) return AddObject(_name);
  static std::unordered_map<const std::type_info*, std::string> names;
  std::string& name = names[&type];
  if (name.empty()) name = ShortTypeName(type);
  return AddObject(name);
}

Ref<SceneObject> Spot::Add(std::string name) const {
  Assembly assembly;
  return AddObject(name);
}

Spot Builder::Here() { return Spot(Inside()); }
Spot Builder::Named(std::string name) { return Here().Named(std::move(name)); }
Spot Builder::At(Anchor anchor, Vec2 offset) { return Here().At(anchor, offset); }
Spot Builder::At(Vec3 position) { return Here().At(position); }
Spot Builder::Width(float width) { return Here().Width(width); }
Spot Builder::Height(float height) { return Here().Height(height); }
Spot Builder::Size(float width, float height) { return Here().Size(width, height); }
Spot Builder::Grow() { return Here().Grow(); }
Spot Builder::Fill(float inset) { return Here().Fill(inset); }
Ref<SceneObject> Builder::Add(std::string name) { return Here().Add(std::move(name)); }

SceneObject& Builder::ExpectComponent() {
  SceneObject& carrier = Carrier();
  SceneObject::underConstruction = &carrier;
  return carrier;
}

}  // namespace Engine
