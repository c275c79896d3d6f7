#pragma once

#include "engine/core/Asset.h"
#include "minigame/models/rounds/GameTarget.h"
#include "teamplay/games/GameContentRepository.h"

namespace Tandrel::Multiplayer {

/// Creates and destroys objects on all devices. The scene's `NetworkTemplates` must have its template.
class NetworkSpawner : public Asset {
 public:
  std::vector<Ref<SceneObject>> templates;

  Ref<SceneObject> GetTemplate() const { return templates.at(0); }
  /// An object of the room; nothing unless this is the master client.
  Ref<SceneObject> SpawnServer(Vec3 position, Vec3 angles = {}) const;
  /// An object of the local player, where the `NetworkTemplates` are for players.
  Ref<SceneObject> SpawnClient(Vec3 position, Vec3 angles = {}) const;
  static void Despawn(SceneObject& object) { object.Get<NetworkView>()->DestroyEverywhere(); }
};

class INetworkTargetsRequestProcessor {
 public:
  virtual void OnSpawnServerRequest(int roundIndex, const std::vector<Vec3>& points) = 0;

 protected:
  ~INetworkTargetsRequestProcessor() = default;
};

/// The targets that all devices share. What ends in Server does nothing unless this is the master client.
class NetworkTargets : public MinigameModule {
 public:
  using Targets = std::vector<Ref<GameTarget>>;

  explicit NetworkTargets(Ref<NetworkSpawner> spawner);

  const Ref<NetworkSpawner> spawner;
  /// In the order of their creation. One that has been destroyed reads as nothing until all are despawned.
  Targets allTargets;

  Targets targets() const { return Select(true); }
  Targets decoys() const { return Select(false); }
  static bool IsCorrectTarget(const Ref<SceneObject>& object);
  static bool HasCorrectTarget(const std::vector<Ref<SceneObject>>& objects);
  bool IsAllTargetsOffscreen() const;

  void AddRequestProcessor(Ref<INetworkTargetsRequestProcessor> processor) {
    _requestProcessors.push_back(processor);
  }
  void RemoveRequestProcessor(Ref<INetworkTargetsRequestProcessor> processor) {
    std::erase(_requestProcessors, processor);
  }

  void SpawnServer(int roundIndex, const std::vector<Vec3>& points);
  void SpawnServer(Vec3 position) { spawner->SpawnServer(position); }
  void SetAllTargetsValidServer(bool value) { _view->CallAll("SetAllTargetsValidRPC", value); }
  void DespawnAllServer();

 private:
  Targets Select(bool isRight) const;
  void SetAllTargetsValidRPC(bool value);
  void DespawnAllServerRPC() { allTargets.clear(); }

  const Ref<NetworkView> _view = Attach<NetworkView>();
  std::vector<Ref<INetworkTargetsRequestProcessor>> _requestProcessors;
};

/// Enters the `GameTarget` of its object in the scene's `NetworkTargets`.
class NetworkTargetMarker : public Component {
  void OnCreate() override;
};

/// Spawns an object for a round's first target and each of its decoys, and has every device dress them.
class NetworkTargetsRequestProcessor : public MinigameModule, public INetworkTargetsRequestProcessor {
 public:
  NetworkTargetsRequestProcessor();

  void OnSpawnServerRequest(int roundIndex, const std::vector<Vec3>& points) override;

 private:
  void OnEnableModule() override { _networkTargets->AddRequestProcessor(this); }
  void OnDisableModule() override;
  void SetupAllTargetsRPC(int roundIndex);

  Needs<NetworkTargets> _networkTargets{*this};
  Needs<IGameContentRepository> _gameContentRepository{*this};
  const Ref<NetworkView> _view = Attach<NetworkView>();
};

}  // namespace Tandrel::Multiplayer
