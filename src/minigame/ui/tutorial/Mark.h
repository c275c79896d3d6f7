#pragma once

#include <optional>

#include "engine/core/Component.h"
#include "foundation/Names.h"

namespace Tandrel {

/// What a tutorial points at: either the middle of an object, which it follows in the play field or on a
/// canvas, or a fixed place.
class Mark {
 public:
  Mark(const Ref<SceneObject>& thing) : _thing(thing), _isThing(true) {}
  template <std::derived_from<Component> T>
  Mark(const Ref<T>& thing) : Mark(thing ? Ref<SceneObject>(thing->object()) : nullptr) {}
  /// A place measured from the middle of the screen, in canvas units.
  static Mark OnCanvas(Vec2 place) { return Mark().Shifted(place); }
  static Mark InWorld(Vec3 place);

  /// This mark, moved by an offset in canvas units.
  Mark Shifted(Vec2 offset) const;

  const Ref<SceneObject>& thing() const { return _thing; }
  /// The present place, measured as for `OnCanvas`; nothing once the thing is destroyed or behind the camera.
  std::optional<Vec2> place() const;
  /// How large the thing is seen with all its parts, in a canvas's units; 0 for a place.
  Vec2 size() const;
  /// How many degrees the thing is seen leaning to the left.
  float angle() const;

 private:
  Mark() = default;

  Ref<SceneObject> _thing;
  bool _isThing = false;
  std::optional<Vec3> _inWorld;
  Vec2 _offset;
};

}  // namespace Tandrel
