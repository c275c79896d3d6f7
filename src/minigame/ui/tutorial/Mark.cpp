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

/// The way from one of the thing's own points to another, as it is seen on the flat plane.
static Vec2 SeenWay(const SceneObject& thing, Vec2 from, Vec2 to) {
  const View view = View::Current();
  const std::optional<Vec2> start = view.Flatten(thing, from), end = view.Flatten(thing, to);
  return start && end ? *end - *start : Vec2();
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
  const View view = View::Current();
  const std::optional<Vec2> flat =
      _thing ? view.Flatten(*_thing, AreaOf(*_thing).Centre()) : view.Flatten(*_inWorld);
  if (!flat) return {};
  return (*flat - view.centre) * CanvasUnitsPerUnit() + _offset;
}

Vec2 Mark::size() const {
  if (!_thing) return {};
  LayOutCanvases();
  const Rect area = AreaOf(*_thing);
  const Vec2 width = SeenWay(*_thing, area.At({0, .5f}), area.At({1, .5f})),
             height = SeenWay(*_thing, area.At({.5f, 0}), area.At({.5f, 1}));
  return Vec2{Length(width), Length(height)} * CanvasUnitsPerUnit();
}

float Mark::angle() const {
  if (!_thing) return 0;
  const Vec2 up = SeenWay(*_thing, {}, {0, 1});
  return std::atan2(-up.x, up.y) * 180 / pi;
}

}  // namespace Tandrel
