#pragma once

#include <span>

#include "minigame/framework/MinigameModule.h"
#include "minigame/models/rounds/GameTarget.h"

namespace Tandrel {

class Spawner;

/// Brings the elements of a round into the scene as its children, and knows which of them are right.
class MinigameTargets : public MinigameModule {
 public:
  using OnSpawn = std::function<void(GameTarget&)>;
  using Targets = std::vector<Ref<GameTarget>>;

  Ref<Spawner> spawner;

  /// All targets, which are right, then all decoys.
  void Spawn(const RoundElements& roundElements, const OnSpawn& onSpawn = {});
  /// Each at the next of the points, and from the first again.
  void Spawn(const RoundElements& roundElements, std::span<const Vec3> points, const OnSpawn& onSpawn = {});
  /// It isn't right.
  Ref<GameTarget> Spawn(GameElementRef gameElement, const OnSpawn& onSpawn = {});
  // Just as the spawner gives them.
  Ref<GameTarget> Spawn(const OnSpawn& onSpawn = {});
  void Spawn(int count, const OnSpawn& onSpawn = {});

  void Despawn(Ref<GameTarget> target);
  void DespawnAll();

  // In the order in which they came.
  Targets allTargets() const;
  Targets targets() const { return Marked(true); }
  Targets decoys() const { return Marked(false); }

  static bool IsCorrectTarget(const SceneObject& object);
  static bool HasCorrectTarget(const std::vector<Ref<SceneObject>>& objects);
  bool IsAllTargetsOffscreen() const;
  void SetAllTargetsValid(bool value);
  void ShowAllTargets(bool value);

 private:
  Targets Marked(bool isRight) const;
  Ref<GameTarget> SpawnAs(GameElementRef gameElement, bool isRight, const OnSpawn& onSpawn);

  Targets _allTargets;
};

/// What an object that shows the element is called; the empty text when there is nothing to call it by.
std::string NameOf(const GameElement& element);

}  // namespace Tandrel
