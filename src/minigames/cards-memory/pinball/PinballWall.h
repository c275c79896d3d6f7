#pragma once

#include "engine/drawing/SkeletonAnimation.h"
#include "minigame/framework/MinigameModule.h"

namespace Engine {
class Particles;
class Sprite;
}  // namespace Engine

namespace Tandrel {
class MinigameComplexity;
}

namespace Tandrel::Pinball {

enum class PinballWallType { Wall, Floor };

/// Throws the pearl back, and glows when it does. A floor may wear out.
class PinballWall : public Component {
 public:
  PinballWall(PinballWallType type, Vec2 size);

  const PinballWallType wallType;
  Ref<Sprite> glowSprite;
  float glowDuration = .5f;  ///< With 0 it doesn't glow.

  Event<PinballWallType> onWallHit;
  Event<int> onLivesChanged;  ///< With the hits that it can still take; only where it wears out.
  Event<> onWallDisable;      ///< It has worn out, and its object is about to be switched off.

  void Initialize(int lives, bool isDestructible);

 private:
  void OnFrame() override;
  void OnCollisionEnter(Collider& other) override;
  void DeductLives();

  float _glowAlpha = 0;
  int _currentLives = 1;
  bool _isDestructible = false;
};

/// The walls and the floor, which stand below its object.
class PinballMinigameWalls : public MinigameModule {
 public:
  int trickyLives = 3, crazyLives = 2;

  std::vector<Ref<PinballWall>> walls;

  Ref<PinballWall> AddWall(PinballWallType type, Rect area);
  /// Gives them the lives of the level that is played.
  void SetupWalls();
  /// Mends those that are broken; the others keep what lives they have.
  void EnableWalls();

 private:
  Needs<MinigameComplexity> _complexity{*this};
  int _wallLives = 1;
  bool _isWallDestructible = false;
};

/// A pufferfish that sleeps in the pearl's way, and takes fright when it's bumped.
class PinballPin : public SkeletonAnimation {
 public:
  PinballPin();

 private:
  void OnCollisionEnter(Collider& other) override;

  const Ref<Particles> _bumpVFX;
};

}  // namespace Tandrel::Pinball
