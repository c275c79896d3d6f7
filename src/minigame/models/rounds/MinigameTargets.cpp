#include "minigame/models/rounds/MinigameTargets.h"

#include <algorithm>

#include "engine/drawing/View.h"
#include "minigame/framework/spawning/Spawner.h"

namespace Tandrel {

std::string NameOf(const GameElement& element) {
  if (!element.name.empty()) return element.name;
  if (!element.gPCText.isEmpty()) return element.gPCText.text() + " - " + element.gPCText.phonemesString();
  if (element.image) return element.image->name;
  return element.audio ? element.audio->name() : "";
}

void MinigameTargets::Spawn(const RoundElements& roundElements, const OnSpawn& onSpawn) {
  for (const auto& target : roundElements.targets) SpawnAs(target.target, true, onSpawn);
  for (const auto& target : roundElements.targets) {
    for (const GameElementRef& decoy : target.decoys) SpawnAs(decoy, false, onSpawn);
  }
}

void MinigameTargets::Spawn(const RoundElements& roundElements, std::span<const Vec3> points,
                            const OnSpawn& onSpawn) {
  if (points.empty()) throw ArgumentError("There is no point to put a target at", "points");
  size_t placed = 0;
  Spawn(roundElements, [&](GameTarget& target) {
    target.object().position(points[placed++ % points.size()]);
    if (onSpawn) onSpawn(target);
  });
}

Ref<GameTarget> MinigameTargets::Spawn(GameElementRef gameElement, const OnSpawn& onSpawn) {
  return SpawnAs(std::move(gameElement), false, onSpawn);
}

Ref<GameTarget> MinigameTargets::Spawn(const OnSpawn& onSpawn) {
  const Ref<GameTarget> target = spawner->Spawn<GameTarget>();
  target->object().SetParent(object());
  // A target that was despawned directly through the spawner is still listed here.
  std::erase_if(_allTargets, [&](const Ref<GameTarget>& listed) { return !listed || listed == target; });
  _allTargets.push_back(target);
  if (onSpawn) onSpawn(*target);
  return target;
}

void MinigameTargets::Spawn(int count, const OnSpawn& onSpawn) {
  for (; count > 0; --count) Spawn(onSpawn);
}

Ref<GameTarget> MinigameTargets::SpawnAs(GameElementRef gameElement, bool isRight, const OnSpawn& onSpawn) {
  const Ref<GameTarget> target = Spawn();
  if (const std::string name = NameOf(*gameElement); !name.empty()) target->object().name(name);
  target->gameElement(std::move(gameElement));
  target->isRightTarget = isRight;
  target->Refresh();
  if (onSpawn) onSpawn(*target);
  return target;
}

void MinigameTargets::Despawn(Ref<GameTarget> target) {
  if (std::erase(_allTargets, target)) spawner->Despawn(target);
}

void MinigameTargets::DespawnAll() {
  _allTargets.clear();
  spawner->DespawnAll();
}

MinigameTargets::Targets MinigameTargets::allTargets() const {
  Targets present = _allTargets;
  std::erase(present, Ref<GameTarget>());
  return present;
}

MinigameTargets::Targets MinigameTargets::Marked(bool isRight) const {
  Targets marked = allTargets();
  std::erase_if(marked, [&](const Ref<GameTarget>& target) { return target->isRightTarget != isRight; });
  return marked;
}

bool MinigameTargets::IsCorrectTarget(const SceneObject& object) {
  const Ref<GameTarget> target = object.Get<GameTarget>();
  return target && target->isRightTarget;
}

bool MinigameTargets::HasCorrectTarget(const std::vector<Ref<SceneObject>>& objects) {
  return std::ranges::any_of(
      objects, [](const Ref<SceneObject>& object) { return object && IsCorrectTarget(*object); });
}

bool MinigameTargets::IsAllTargetsOffscreen() const {
  return std::ranges::none_of(allTargets(), [view = View::Current()](const Ref<GameTarget>& target) {
    return view.Shows(target->object().position());
  });
}

void MinigameTargets::SetAllTargetsValid(bool value) {
  for (const Ref<GameTarget>& target : allTargets()) target->isRightTarget = value;
}

void MinigameTargets::ShowAllTargets(bool value) {
  for (const Ref<GameTarget>& target : allTargets()) target->opacity(value ? 1 : 0);
}

}  // namespace Tandrel
