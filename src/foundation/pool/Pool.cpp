#include "foundation/pool/Pool.h"

#include "foundation/collections/ListExtensions.h"

namespace Zelmor {

void Pool::OnFirstFrame() {
  if (autoInitialize) Initialize();
}

void Pool::Initialize() {
  for (const PoolItem& item : poolItems) {
    for (int left = std::min(item.poolLimit, item.initialSpawnCount); left > 0; --left) {
      const Ref<SceneObject> copy = Copy(item.original, object());
      copy->SetActive(false);
      _idle[item.original.id()].push_back(copy);
      Welcome(item.original, copy);
    }
  }
}

void Pool::Welcome(const Ref<SceneObject>& original, const Ref<SceneObject>& copy) {
  _templateOf[copy.id()] = original.id();
  onInitializePoolItem(original, copy);
}

Ref<SceneObject> Pool::Spawn(const Ref<SceneObject>& original, bool dontEnable) {
  Copies& idle = _idle[original.id()];
  while (!idle.empty() && (!idle.front() || idle.front()->isDestroyed())) idle.pop_front();
  if (idle.empty()) {
    const Ref<SceneObject> copy = Copy(original);
    Welcome(original, copy);
    if (dontEnable) copy->SetActive(false);
    return copy;
  }
  const Ref<SceneObject> copy = idle.front();
  idle.pop_front();
  copy->Detach(false);
  if (!dontEnable) copy->SetActive(true);
  return copy;
}

bool Pool::HasRoom(ObjectId original, const Copies& idle) const {
  const auto item =
      std::ranges::find(poolItems, original, [](const PoolItem& item) { return item.original.id(); });
  return item == poolItems.end() || int(idle.size()) < item->poolLimit;
}

void Pool::Despawn(const Ref<SceneObject>& copy) {
  const auto known = _templateOf.find(copy.id());
  if (known == _templateOf.end()) return copy->Destroy();
  Copies& idle = _idle[known->second];
  if (Contains(idle, copy)) return;
  if (object().activeInHierarchy() && HasRoom(known->second, idle)) {
    copy->SetParent(object(), false);
    idle.push_back(copy);  // first, since a hook that runs on deactivation may despawn it again
    copy->SetActive(false);
  } else {
    _templateOf.erase(known);
    copy->Destroy();
  }
}

}  // namespace Zelmor
