#pragma once

#include "app-frame/small-ui/SceneObjectArray.h"
#include "engine/drawing/Tilemap.h"
#include "foundation/pool/Pool.h"

namespace Tandrel::RabbitRun {

/// The key of one kind of interactable.
class InteractableType : public Asset {};

/// Marks the cell at which an interactable of its type is to stand.
class PlatformPlaceholderTile : public Tile {
 public:
  Ref<InteractableType> type;
};

/// The templates of each type.
using InteractableSpawnerSet = GenericDictionary<Ref<InteractableType>, Ref<SceneObjectArray>>;

/// Hides what its object shows, such as a tile map that only marks places.
class HideRendererOnStart : public Component {
  void OnFirstFrame() override;
};

/// One layout of a piece: it stands beside a tile map of placeholder tiles, and holds the objects for them.
class InteractablePlaceholder : public Component {
 public:
  using Request = std::function<Ref<SceneObject>(const Ref<InteractableType>&)>;

  /// A cell for which nothing comes stays empty.
  void Populate(const Request& poolRequestFunction);
  void Depopulate(const std::function<void(const Ref<SceneObject>&)>& poolReturnAction);

 private:
  std::vector<Ref<SceneObject>> _placed;
  bool _isPopulated = false;
};

/// Fills one of its piece's layouts from the pool, each time that the piece is switched on.
class InteractableSpawner : public Component {
 public:
  Ref<InteractableSpawnerSet> interactableSpawnerSet;
  Ref<PoolHolder> poolHolder;
  std::vector<Ref<InteractablePlaceholder>> placeholders;

  void PlaceInteractables();
  void RemoveInteractables();

 private:
  void OnFrame() override;
  void OnDisabled() override;
  Ref<SceneObject> GetSceneObjectForType(const Ref<InteractableType>& type) const;

  Ref<InteractablePlaceholder> _currentInteractablePlaceholder;
  bool _hasSpawnedInteractables = false;
};

}  // namespace Tandrel::RabbitRun
