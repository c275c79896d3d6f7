#include "engine/drawing/Camera.h"

#include "engine/core/App.h"

namespace Engine {

namespace {

struct Cameras {
  std::vector<Ref<Camera>> on;
};

}  // namespace

Ref<Camera> Camera::main() {
  const std::vector<Ref<Camera>>& on = RunState<Cameras>().on;
  const auto last =
      std::find_if(on.rbegin(), on.rend(), [](const Ref<Camera>& each) { return each->canBeMain; });
  return last == on.rend() ? nullptr : *last;
}

void Camera::Aim(View& view) const {
  view.centre = object().position().xy();
  view.zoom = size / usualSize;
  const float widening = view.pixels.x / view.pixels.y * 9 / 16;
  if (expandMode == ExpandMode::Vertical) view.zoom *= std::min(widening, 1 / widening);
  if (expandMode == ExpandMode::Fixed) view.zoom /= std::max(widening, 1.f);
}

void Camera::OnEnabled() { RunState<Cameras>().on.push_back(this); }
void Camera::OnDisabled() { std::erase(RunState<Cameras>().on, Ref(this)); }

Perspective PerspectiveCamera::PerspectiveOn(float height) const {
  return {object().position(), object().rotation(), Perspective::FocalLength(fieldOfView, height)};
}

}  // namespace Engine
