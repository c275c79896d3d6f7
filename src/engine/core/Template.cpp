#include "engine/core/Template.h"

#include "engine/core/App.h"

namespace Engine {

Ref<SceneObject> Build(const std::shared_ptr<const Blueprint>& blueprint, const Ref<SceneObject>& object) {
  object->_blueprint = blueprint;
  // A prototype may be built on demand for the argument of a component that is about to be made.
  SceneObject* const waiting = SceneObject::underConstruction;
  blueprint->build(*object);
  SceneObject::underConstruction = waiting;
  return object;
}

SceneObject& PrototypeOf(const std::shared_ptr<const Blueprint>& blueprint) {
  std::unique_ptr<SceneObject>& prototype = App::Current()._prototypes[blueprint.get()];
  if (!prototype) {
    Assembly assembly;
    prototype = std::make_unique<SceneObject>(blueprint->name);
    Build(blueprint, *prototype);
  }
  return *prototype;
}

Ref<SceneObject> Copy(const Ref<SceneObject>& original, const Ref<SceneObject>& parent,
                      const std::function<void(SceneObject&)>& prepare) {
  if (!original->blueprint()) throw InvalidOperationError(original->name() + " came from no template");
  Assembly assembly;
  SceneObject& above = parent ? *parent : App::Current().scenes.active()->root();
  const Ref<SceneObject> copy = Spot(above).Add(original->name() + copySuffix);
  copy->layer = original->layer;
  Build(original->blueprint(), copy);
  copy->rect() = original->rect();
  copy->PlaceLike(*original);
  copy->SetActive(original->activeSelf());
  try {
    if (prepare) prepare(*copy);
    // Nobody holds the half-built object, and its hooks must not run.
  } catch (...) {
    copy->SetActive(false);
    copy->Destroy();
    throw;
  }
  return copy;
}

}  // namespace Engine
