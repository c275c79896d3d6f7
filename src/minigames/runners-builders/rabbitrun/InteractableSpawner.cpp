#include "minigames/runners-builders/rabbitrun/InteractableSpawner.h"

#include "foundation/collections/ListExtensions.h"

namespace Tandrel::RabbitRun {

void HideRendererOnStart::OnFirstFrame() {
  if (const Ref<Visual> renderer = Get<Visual>()) renderer->enabled(false);
}

void InteractablePlaceholder::Populate(const Request& poolRequestFunction) {
  const Ref<Tilemap> map = Get<Tilemap>();
  if (!map || std::exchange(_isPopulated, true)) return;
  map->ForEachUsedCell([&](Tile& tile, Cell cell) {
    const auto* placeholder = dynamic_cast<PlatformPlaceholderTile*>(&tile);
    const Ref<SceneObject> placed = placeholder ? poolRequestFunction(placeholder->type) : nullptr;
    if (!placed) return Log::Warning("Nothing stands for the tile " + tile.name());
    placed->localPosition(map->GetCellCenterLocal(cell));
    placed->SetParent(object(), false);
    _placed.push_back(placed);
  });
}

void InteractablePlaceholder::Depopulate(
    const std::function<void(const Ref<SceneObject>&)>& poolReturnAction) {
  for (const Ref<SceneObject>& placed : std::exchange(_placed, {})) poolReturnAction(placed);
  _isPopulated = false;
}

void InteractableSpawner::OnFrame() {
  if (!std::exchange(_hasSpawnedInteractables, true)) PlaceInteractables();
}

void InteractableSpawner::OnDisabled() {
  if (!scene().isLeaving()) RemoveInteractables();
  _hasSpawnedInteractables = false;
}

void InteractableSpawner::PlaceInteractables() {
  if (placeholders.empty()) return;
  if (!_currentInteractablePlaceholder) _currentInteractablePlaceholder = RandomItem(placeholders);
  _currentInteractablePlaceholder->Populate([this](const auto& type) { return GetSceneObjectForType(type); });
}

void InteractableSpawner::RemoveInteractables() {
  if (const auto placeholder = std::exchange(_currentInteractablePlaceholder, {})) {
    placeholder->Depopulate([this](const Ref<SceneObject>& placed) { poolHolder->pool->Despawn(placed); });
  }
}

Ref<SceneObject> InteractableSpawner::GetSceneObjectForType(const Ref<InteractableType>& type) const {
  const Ref<SceneObjectArray>* templates = interactableSpawnerSet->items.Find(type);
  return templates ? poolHolder->pool->Spawn(RandomItem((*templates)->items)) : nullptr;
}

}  // namespace Tandrel::RabbitRun
