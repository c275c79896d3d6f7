#include "engine/drawing/View.h"

#include "engine/core/App.h"
#include "engine/drawing/Camera.h"

namespace Engine {

namespace {

struct Display {
  View view;
  Event<> onResized;
};

}  // namespace

void View::Resize(Vec2 pixels, std::optional<Rect> safeArea) {
  auto& [view, onResized] = RunState<Display>();
  view.pixels = pixels;
  view.safeArea = safeArea.value_or(Rect{{}, pixels});
  onResized();
}

Event<>& View::onResized() { return RunState<Display>().onResized; }

View View::Current() {
  View view = RunState<Display>().view;
  if (const Ref<Camera> camera = Camera::main()) camera->Aim(view);
  return view;
}

std::optional<Vec2> View::Flatten(Vec3 field) const {
  return perspective ? perspective->Flatten(field) : field.xy();
}

std::optional<Vec2> View::Flatten(const SceneObject& object, Vec2 local) const {
  const Vec3 world = object.ToWorld() * Vec3(local);
  return object.isOnCanvas() ? world.xy() : Flatten(world);
}

bool View::Shows(Vec3 field) const {
  const std::optional<Vec2> flat = Flatten(field);
  return flat && area().Contains(*flat);
}

Vec3 View::Behind(Vec2 flat, float depth) const {
  return perspective ? perspective->Behind(flat, depth) : flat;
}

std::optional<Vec2> View::PointOn(const SceneObject& object, Vec2 flat) const {
  const bool isInDepth = perspective && !object.isOnCanvas();
  const std::optional<Vec3> world = isInDepth ? perspective->OnSheet(flat, object.ToWorld()) : flat;
  if (!world) return {};
  return object.FromWorld(*world).xy();
}

Rect View::AreaAt(float z) const {
  if (!perspective) return area();
  constexpr float horizon = 1000;  // where a line of sight ends that never comes to that z
  std::optional<Rect> around;
  for (const Vec2 corner : {Vec2{0, 0}, {1, 0}, {1, 1}, {0, 1}}) {
    const Vec2 flat = area().At(corner);
    const Vec2 point = perspective->OnSheet(flat, {.origin = {0, 0, z}}).value_or(Behind(flat, horizon)).xy();
    around = around.value_or(Rect{point, point}).Joined({point, point});
  }
  return *around;
}

}  // namespace Engine
