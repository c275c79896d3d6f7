#pragma once

#include "engine/core/Asset.h"
#include "engine/core/Template.h"
#include "foundation/variables/GenericReference.h"

namespace Zelmor {
class PoolHolder;
}

namespace Tandrel {

/// A component that takes settings from its template whenever it is spawned, so that a reused copy starts
/// like a new one.
struct ISpawnable {
  virtual ~ISpawnable() = default;
  virtual void Copy(const SceneObject& original) = 0;
};

/// Hands out copies of templates and takes them back: through the scene's pool if there is one, else by
/// copying and destroying.
///
///   const AssetOf<SimpleSpawner> shoal("Shoal", [](SimpleSpawner& shoal) { shoal.templates = {cod}; });
///   const Ref<Fish> fish = shoal->Spawn<Fish>();
class Spawner : public Asset {
 public:
  Ref<PoolHolder> poolHolder;

  /// The copy has no parent, and has its template's name. A template that carries no T is an error.
  template <class T>
  Ref<T> Spawn() {
    const Ref<SceneObject> original = GetTemplate();
    if (!original->Get<T>()) ThrowNothingThere(typeid(T));
    return SpawnFrom(original)->Get<T>();
  }
  /// Spawns `count` copies, but at least one.
  template <class T>
  std::vector<Ref<T>> Spawn(int count) {
    std::vector<Ref<T>> spawned(std::max(count, 1));
    for (Ref<T>& one : spawned) one = Spawn<T>();
    return spawned;
  }
  /// Spawns a copy without asking for a component.
  Ref<SceneObject> Spawn() { return SpawnFrom(GetTemplate()); }

  /// Does nothing for a copy that has been destroyed.
  void Despawn(Ref<SceneObject> spawned);
  template <std::derived_from<Component> T>
  void Despawn(const Ref<T>& spawned) {
    if (spawned) Despawn(spawned->object());
  }
  void DespawnAll();

  /// What the next copy is made from.
  virtual Ref<SceneObject> GetTemplate() = 0;

 private:
  Ref<SceneObject> SpawnFrom(const Ref<SceneObject>& original);

  std::vector<Ref<SceneObject>> _spawnedList;
};

/// Picks its template from a list.
class SimpleSpawner : public Spawner {
 public:
  enum class TemplateSelectionMethod {
    First,
    Random,
    RandomSequential,  ///< Each once, in random order, before any comes again.
  };

  SimpleSpawner() = default;
  explicit SimpleSpawner(Ref<SceneObject> only) : templates{only} {}

  std::vector<Ref<SceneObject>> templates;
  TemplateSelectionMethod templateSelectionMethod = TemplateSelectionMethod::First;

  Ref<SceneObject> GetTemplate() override;

 private:
  std::vector<Ref<SceneObject>> _restOfSequence;
};

/// Picks each template as often as its share of all weights, which are read anew for every copy.
class ProbabilitySpawner : public Spawner {
 public:
  struct Entry {
    Ref<SceneObject> original;
    FloatReference weight = 1;
  };
  std::vector<Entry> templates;

  Ref<SceneObject> GetTemplate() override;
};

}  // namespace Tandrel
