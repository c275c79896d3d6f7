#pragma once

#include <deque>
#include <unordered_map>

#include "engine/core/Asset.h"
#include "engine/core/Template.h"
#include "foundation/Names.h"

namespace Zelmor {

/// Keeps idle copies of templates, so that a game that spawns many pieces does not make them anew.
class Pool : public Component {
 public:
  /// The settings for one template. A template without an item is pooled without limit.
  struct PoolItem {
    Ref<SceneObject> original;
    int initialSpawnCount = 0;
    int poolLimit = -1;  ///< The most idle copies kept: -1 keeps none.
  };
  std::vector<PoolItem> poolItems;
  bool autoInitialize = true;
  Event<Ref<SceneObject>, Ref<SceneObject>> onInitializePoolItem;  ///< The template and each new copy.

  /// Makes the initial copies of each item. With `autoInitialize` the first frame calls it.
  void Initialize();
  /// Returns the copy that has been idle for longest, or a new one, without a parent.
  Ref<SceneObject> Spawn(const Ref<SceneObject>& original, bool dontEnable = false);
  template <std::derived_from<Component> T>
  Ref<T> Spawn(const Ref<T>& original, bool dontEnable = false) {
    return Spawn(Ref<SceneObject>(original->object()), dontEnable)->template Get<T>();
  }
  /// Takes a copy back, or destroys it when `poolLimit` is reached or the pool didn't make it.
  void Despawn(const Ref<SceneObject>& copy);

 private:
  using Copies = std::deque<Ref<SceneObject>>;

  void OnFirstFrame() override;
  void Welcome(const Ref<SceneObject>& original, const Ref<SceneObject>& copy);
  bool HasRoom(ObjectId original, const Copies& idle) const;

  std::unordered_map<ObjectId, Copies> _idle;          // by template
  std::unordered_map<ObjectId, ObjectId> _templateOf;  // by copy
};

/// Lets code anywhere reach the pool of the current scene.
class PoolHolder : public Asset {
 public:
  Ref<Pool> pool;
};

/// Puts its scene's pool into the holder.
class PoolHolderAssigner : public Component {
 public:
  Ref<Pool> pool;
  Ref<PoolHolder> poolHolder;

 private:
  void OnCreate() override { poolHolder->pool = pool; }
};

}  // namespace Zelmor
