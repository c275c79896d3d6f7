#pragma once

#include "engine/input/Pointer.h"
#include "engine/physics/Collider.h"
#include "minigame/framework/levels/LevelPiece.h"
#include "minigame/models/rounds/GameElement.h"

namespace Tandrel::VadodErorodude {

class Island;

/// Marks what the ship bumps into.
class Obstacle : public Component {};

/// The ring of water off an island's pier, where the ship docks.
class IslandPort : public Component {
 public:
  explicit IslandPort(Ref<Island> island);

  void SetPortRadius(float radius) { _circleCollider->radius(radius); }
  bool Contains(Vec2 place) const;
  const GameElementRef& GetIslandGameElement() const;

 private:
  const Ref<Island> _island;
  const Ref<CircleCollider> _circleCollider = Attach<CircleCollider>();
};

/// An island with a board that shows its word or its picture.
class Island : public Component, public IPointerHandler {
 public:
  enum class HUDType { IslandName, Image };
  struct Drawing {
    const char* picture;
    float pierDegrees;  ///< Where its pier points, from the right.
  };

  /// The drawing is turned so that its pier points to the port.
  Island(Drawing drawing, float portDegrees);

  const Ref<IslandPort> port;
  Event<GameElementRef> onIslandClicked;

  const GameElementRef& gameElement() const { return _gameElement; }
  void SetupIsland(GameElementRef gameElement, float portRadius, HUDType hudType);
  void Cheer();
  /// Takes the port and the board away, so that nobody takes it for an island of a later round.
  void Close();

 private:
  void OnPointerClick(Pointer&) override;
  void SetupIslandName();
  void SetupIslandImage();

  GameElementRef _gameElement;
  const Ref<SceneObject> _look = Add("Look");  // swells without the colliders
  Ref<SceneObject> _board;
};

/// One round's stretch of sea: islands on both sides of a channel. It shows none of them until it is set up.
class Archipelago : public LevelPiece {
 public:
  static constexpr Vec2 size{19.2f, 15};
  static constexpr Vec2 checkpointOffset{-7.8f, 0};
  static constexpr float islandsReach =
      5.8f;  ///< How far its islands and ports go from its middle, to each side.

  Archipelago();

  /// A route that ends near a port is good enough. All reach as far, so that nothing but the reading tells
  /// them apart.
  float correctIslandPortRadius = 1.45f, decoyIslandPortRadius = correctIslandPortRadius;
  Event<GameElementRef> onIslandSelected;

  Vec2 checkpoint() const { return object().position().xy() + checkpointOffset; }
  const std::vector<Ref<Island>>& activeIslands() const { return _activeIslands; }
  const Ref<Island>& correctIsland() const { return _activeIslands.front(); }

  /// Decoys for which it has no island are left out.
  void SetupIslands(const RoundElements& roundElements);
  void CleanupIslands();
  void ToggleStaticObstacles(bool isActive);
  void ToggleMovingObstacles(bool isActive) { _whale->SetActive(isActive); }
  /// Whether the moving obstacles move, or are held still.
  void MoveObstacles(bool value) { _areObstaclesMoving = value; }

 private:
  void OnCreate() override;
  void OnPhysicsStep() override;
  void AddIslands(float side);
  void AddObstacles(float side);
  void AddSky();

  std::vector<Ref<Island>> _islands, _activeIslands;
  std::vector<Ref<Obstacle>> _staticObstacles;
  Ref<Obstacle> _whale;
  Ref<SceneObject> _sea;
  float _lap = 0;  ///< The share of its lap that the whale has swum.
  bool _areObstaclesMoving = true;
};

}  // namespace Tandrel::VadodErorodude
