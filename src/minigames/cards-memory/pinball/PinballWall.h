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

/// A wall or the floor, which glows when a ball bounces off it. A destructible floor loses a life with each
/// hit.
class PinballWall : public Component {
 public:
  PinballWall(PinballWallType type, Vec2 size);

  const PinballWallType wallType;
  Ref<Sprite> glowSprite;
  float glowDuration = .5f;  ///< The seconds that the glow takes to fade; 0 for no glow.

  Event<PinballWallType> onWallHit;
  Event<int> onLivesChanged;  ///< Passes the lives left. Raised only by a destructible floor.
  Event<> onWallDisable;      ///< The last life is gone, and the object is about to be deactivated.

  void Initialize(int lives, bool isDestructible);

 private:
  void OnFrame() override;
  void OnCollisionEnter(Collider& other) override;
  void DeductLives();

  float _glowAlpha = 0;
  int _currentLives = 1;
  bool _isDestructible = false;
};

/// The walls and the floor, which are children of this object.
class PinballMinigameWalls : public MinigameModule {
 public:
  int trickyLives = 3, crazyLives = 2;

  std::vector<Ref<PinballWall>> walls;

  Ref<PinballWall> AddWall(PinballWallType type, Rect area);
  /// Gives the walls the lives for the complexity level.
  void SetupWalls();
  /// Brings back broken walls with full lives; the others keep the lives that they have left.
  void EnableWalls();

 private:
  Needs<MinigameComplexity> _complexity{*this};
  int _wallLives = 1;
  bool _isWallDestructible = false;
};

/// A pin, drawn as a sleeping pufferfish that takes fright when a ball hits it.
class PinballPin : public SkeletonAnimation {
 public:
  PinballPin();

 private:
  void OnCollisionEnter(Collider& other) override;

  const Ref<Particles> _bumpVFX;
};

}  // namespace Tandrel::Pinball
