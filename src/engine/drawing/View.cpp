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
  if (const Ref<Camera> camera = Camera::main()) {
    view.centre = camera->object().position().xy();
    view.zoom = camera->size / Camera::usualSize;
  }
  return view;
}

}  // namespace Engine
