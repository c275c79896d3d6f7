#pragma once

#include "engine/input/Pointer.h"
#include "engine/ui/Layout.h"

namespace Engine {

/// Shows part of a column that may be higher than itself; what is added goes into the column. Fingers and the
/// mouse wheel move it, and a bar tells where it stands.
class ScrollView : public Visual, public IDragHandler {
 public:
  ScrollView();
  Ref<Column> content;

  /// Whether there is more than fits; only then is there a bar.
  bool canScroll() const { return _overflow > 0; }
  /// The scroll position, from 0 at the bottom to 1 at the top.
  float verticalNormalizedPosition() const;
  void verticalNormalizedPosition(float value);
  /// Brings something in the content to the middle unless all of it can be seen.
  void Show(const SceneObject& target);

 private:
  SceneObject& Inside() override { return content ? content->object() : object(); }
  Vec2 Measure(float width) const override { return Engine::Measure(content->object(), width); }
  bool Arrange() override;
  void Draw(Painter& painter) const override;
  void OnFrame() override;
  bool TakesDrags() const override { return canScroll(); }
  void OnDrag(Pointer& pointer, Vec2 moved) override;
  void ScrollTo(float offset);

  float _offset = 0, _overflow = 0;  // how far the content has moved up, and can
  float _moved = 0, _speed = 0;
  Ref<Pointer> _finger;
};

}  // namespace Engine
