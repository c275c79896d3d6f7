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

  /// Spawns the round's targets, marked as right, and then their decoys.
  void Spawn(const RoundElements& roundElements, const OnSpawn& onSpawn = {});
  /// The same, and puts each at the next of the points, starting again after the last.
  void Spawn(const RoundElements& roundElements, std::span<const Vec3> points, const OnSpawn& onSpawn = {});
  /// Spawns one target that shows the element and is not marked as right.
  Ref<GameTarget> Spawn(GameElementRef gameElement, const OnSpawn& onSpawn = {});
  // These spawn targets without an element.
  Ref<GameTarget> Spawn(const OnSpawn& onSpawn = {});
  void Spawn(int count, const OnSpawn& onSpawn = {});

  void Despawn(Ref<GameTarget> target);
  void DespawnAll();

  // These list the spawned targets in the order of spawning.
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

/// A name for an object that shows the element; empty when the element has no name, text, picture or
/// recording.
std::string NameOf(const GameElement& element);

}  // namespace Tandrel
