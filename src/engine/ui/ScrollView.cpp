#include "engine/ui/ScrollView.h"

#include "engine/core/Time.h"
#include "engine/ui/Theme.h"

namespace Engine {

constexpr float barWidth = 12;

ScrollView::ScrollView() {
  Attach<Mask>();
  content = Add<Column>();
  content->align = Align::Fill;
  content->spread = Align::Start;
}

float ScrollView::verticalNormalizedPosition() const { return canScroll() ? 1 - _offset / _overflow : 1; }

void ScrollView::verticalNormalizedPosition(float value) { ScrollTo((1 - value) * _overflow); }

void ScrollView::ScrollTo(float offset) {
  const float before = std::exchange(_offset, std::clamp(offset, 0.f, _overflow));
  content->object().PlaceByLayout(content->object().localPosition().xy() + Vec2{0, _offset - before});
}

void ScrollView::Show(const SceneObject& target) {
  const auto corners = WorldCorners(target);
  const float foot = object().FromWorld(corners[0]).y, top = object().FromWorld(corners[2]).y;
  const Rect& area = object().bounds;
  if (foot < area.min.y || top > area.max.y) ScrollTo(_offset + area.Centre().y - (foot + top) / 2);
}

bool ScrollView::Arrange() {
  const Rect& area = object().bounds;
  const float gutter = 2 * barWidth;
  float width = area.Width(), height = Engine::Measure(content->object(), width).y;
  if (height > area.Height()) height = Engine::Measure(content->object(), width -= gutter).y;
  _overflow = height - area.Height() > .5f ? height - area.Height() : 0;  // less is only rounding
  _offset = std::min(_offset, _overflow);
  Get<Mask>()->enabled(canScroll());
  const float top = area.max.y + _offset;
  Place(content->object(), {{area.min.x, top - height}, {area.min.x + width, top}});
  return true;
}

void ScrollView::Draw(Painter& painter) const {
  if (!canScroll()) return;
  const Rect& area = object().bounds;
  const Rect track{{area.max.x - barWidth, area.min.y}, area.max};
  const float length = std::max(4 * barWidth, area.Height() * area.Height() / (area.Height() + _overflow));
  const float top = area.max.y - (area.Height() - length) * _offset / _overflow;
  painter.Draw(Theme::track, track);
  painter.Draw(Theme::thumb, {{track.min.x, top - length}, {track.max.x, top}});
}

void ScrollView::OnDrag(Pointer& pointer, Vec2 moved) {
  const float up = moved.y / object().lossyScale().y;
  _finger = pointer;
  _moved += up;
  ScrollTo(_offset + up);
}

void ScrollView::OnFrame() {
  const float seconds = Time::unscaledDelta(), moved = std::exchange(_moved, 0);
  if (seconds <= 0) return;
  if (_finger && _finger->isDown() && !_finger->isLifted()) {
    _speed = Blend(_speed, moved / seconds, .4f);
  } else if (std::abs(_speed) > 10) {  // it glides on for a while
    ScrollTo(_offset + _speed * seconds);
    _speed *= std::exp(-4 * seconds);
  }
}

}  // namespace Engine
