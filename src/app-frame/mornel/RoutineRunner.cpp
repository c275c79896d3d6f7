#include "app-frame/mornel/RoutineRunner.h"

#include "app-frame/mornel/SceneContainer.h"

namespace Mornel {

namespace {

class RoutineRunnerHost : public Component {};

const std::string container = "~RoutineRunner";

Ref<SceneObject> HostOf(const std::string& id) { return SceneContainer::Create(container + "/" + id, true); }

}  // namespace

RoutineHandle RoutineRunner::Start(const std::string& id, Routine routine, const RoutineHandle& prevRoutine) {
  Component::StopRoutine(prevRoutine);
  return HostOf(id)->GetOrAttach<RoutineRunnerHost>()->StartRoutine(std::move(routine));
}

void RoutineRunner::StopAll(const std::string& id) {
  const Ref<SceneObject> host = HostOf(id);
  host->SetActive(false);
  host->SetActive(true);
}

void RoutineRunner::Destroy(const std::string& id) {
  const Ref<SceneObject> host = HostOf(id);
  host->SetActive(false);
  host->Destroy();
}

void RoutineRunner::DestroyAll() {
  for (const auto& host : SceneContainer::Create(container, true)->children()) {
    host->SetActive(false);
    host->Destroy();
  }
}

}  // namespace Mornel
