#include "engine/drawing/View.h"

#include "engine/core/App.h"
#include "engine/drawing/Camera.h"

namespace Engine {

namespace {

struct Screen {
  Vec2 pixels = View().pixels;
};

}  // namespace

void View::Resize(Vec2 pixels) { RunState<Screen>().pixels = pixels; }

View View::Current() {
  View view{RunState<Screen>().pixels};
  if (const Ref<Camera> camera = Camera::main()) {
    view.centre = camera->object().position().xy();
    view.zoom = camera->size / Camera::usualSize;
  }
  return view;
}

}  // namespace Engine
