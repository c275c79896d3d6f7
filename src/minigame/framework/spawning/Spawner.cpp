#include "minigame/framework/spawning/Spawner.h"

#include "foundation/collections/ListExtensions.h"
#include "foundation/pool/Pool.h"

namespace Tandrel {

static Ref<Pool> PoolOf(const Ref<PoolHolder>& holder) { return holder ? holder->pool : nullptr; }

Ref<SceneObject> Spawner::SpawnFrom(const Ref<SceneObject>& original) {
  const Ref<Pool> pool = PoolOf(poolHolder);
  const Ref<SceneObject> spawned = pool ? pool->Spawn(original) : Copy(original);
  spawned->name(original->name());
  if (const Ref<ISpawnable> spawnable = spawned->Get<ISpawnable>()) spawnable->Copy(*original);
  // A copy may have left with its scene, or have gone back to the pool another way.
  std::erase_if(_spawnedList, [&](const Ref<SceneObject>& listed) { return !listed || listed == spawned; });
  _spawnedList.push_back(spawned);
  return spawned;
}

void Spawner::Despawn(Ref<SceneObject> spawned) {
  Remove(_spawnedList, spawned);
  if (!spawned || spawned->isDestroyed()) return;
  if (const Ref<Pool> pool = PoolOf(poolHolder)) return pool->Despawn(spawned);
  spawned->Destroy();
}

void Spawner::DespawnAll() {
  while (!_spawnedList.empty()) Despawn(_spawnedList.front());
}

Ref<SceneObject> SimpleSpawner::GetTemplate() {
  if (templateSelectionMethod == TemplateSelectionMethod::First) return First(templates);
  if (templateSelectionMethod == TemplateSelectionMethod::Random) return RandomItem(templates);
  if (_restOfSequence.empty()) {
    _restOfSequence = templates;
    Random::Shuffle(_restOfSequence);
  }
  return TakeFirst(_restOfSequence);
}

Ref<SceneObject> ProbabilitySpawner::GetTemplate() {
  Ref<SceneObject> chosen = First(templates).original;
  float total = 0;
  for (const Entry& entry : templates) total += entry.weight;
  float left = Random::Range(0.f, total);
  for (const Entry& entry : templates) {
    const float weight = entry.weight;
    if (weight <= 0) continue;
    chosen = entry.original;
    if (left <= weight) break;
    left -= weight;
  }
  return chosen;
}

}  // namespace Tandrel
