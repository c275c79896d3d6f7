#include "minigame/ui/tutorial/Mark.h"

#include "engine/drawing/Units.h"
#include "engine/drawing/View.h"
#include "engine/ui/Layout.h"

namespace Tandrel {

static float CanvasUnitsPerUnit() { return canvasUnitsPerFieldUnit / View::Current().zoom; }

/// What the thing covers in its own coordinates. One without an area of its own covers what its parts show.
static Rect AreaOf(const SceneObject& thing) {
  if (thing.bounds.Size() != Vec2()) return thing.bounds;
  std::optional<Rect> area;
  for (const Ref<Visual>& part : thing.GetAllBelow<Visual>()) {
    if (!part->isActiveAndEnabled() || part->isLight || part->size() == Vec2()) continue;
    for (const Vec3 corner : WorldCorners(part->object())) {
      const Vec2 point = thing.FromWorld(corner).xy();
      area = area.value_or(Rect{point, point}).Joined({point, point});
    }
  }
  return area.value_or(Rect());
}

Mark Mark::InWorld(Vec3 place) {
  Mark mark;
  mark._inWorld = place;
  return mark;
}

Mark Mark::Shifted(Vec2 offset) const {
  Mark mark = *this;
  mark._offset += offset;
  return mark;
}

std::optional<Vec2> Mark::place() const {
  if (_isThing && !_thing) return {};
  if (!_thing && !_inWorld) return _offset;
  LayOutCanvases();
  const Vec3 world = _thing ? _thing->ToWorld() * Vec3(AreaOf(*_thing).Centre()) : *_inWorld;
  return (world.xy() - View::Current().centre) * CanvasUnitsPerUnit() + _offset;
}

Vec2 Mark::size() const {
  if (!_thing) return {};
  LayOutCanvases();
  const Matrix& toWorld = _thing->ToWorld();
  return AreaOf(*_thing).Size() * Vec2{Length(toWorld.x), Length(toWorld.y)} * CanvasUnitsPerUnit();
}

}  // namespace Tandrel
