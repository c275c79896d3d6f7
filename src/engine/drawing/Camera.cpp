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
  return on.empty() ? nullptr : on.back();
}

void Camera::OnEnabled() { RunState<Cameras>().on.push_back(this); }
void Camera::OnDisabled() { std::erase(RunState<Cameras>().on, Ref(this)); }

}  // namespace Engine
