#pragma once

#include "engine/drawing/Gradient.h"
#include "engine/drawing/Sprite.h"
#include "foundation/Names.h"

namespace Tandrel::Rizi {

/// The score at which the cave is as hot as it gets: a game in which hardly an egg is missed.
constexpr int hottestScore = 20;

/// The cave is cool and blue at first, and warms up with the score.
class RiziCaveColor : public Component {
 public:
  std::vector<Ref<Sprite>> caveSprites;
  Gradient caveColor;
  float colorLerpTimeSeconds = 3;

  /// Closes in on the colour at that place of the gradient.
  void SetCaveColor(float value);

 private:
  void OnCreate() override { Paint(); }
  Routine LerpColorRoutine(float value);
  void Paint();

  RoutineHandle _change;
  float _curGradientNormal = 0;
};

/// The cave, with what each level puts into it. Eggs leave it on the right, or on both sides.
class RiziLevel : public Component {
 public:
  static constexpr float paddleX = 5.4f;

  explicit RiziLevel(bool isOpenOnBothSides);

  const Ref<SceneObject>& eggGroup() const { return _eggGroup; }
  const Ref<RiziCaveColor>& caveColor() const { return _caveColor; }
  /// Within the egg group.
  const std::vector<Vec2>& eggSpawnPoints() const { return _eggSpawnPoints; }
  const Ref<SceneObject>& ship() const { return _ship; }

  void SetupLevel(int complexityIndex, bool enableOnboardingWall);

 private:
  void AddCave();
  void AddRocks();
  void AddMagic();
  void AddOnboardingWall(float side);

  const Ref<RiziCaveColor> _caveColor;
  const bool _isOpenOnBothSides;
  const float _middle;  // of where the eggs fly
  Ref<SceneObject> _ship, _eggGroup, _blackholeGroup, _portalGroup, _panelGroup, _funRocksGroup,
      _trickyRocksGroup, _onboardingWall;
  std::vector<Vec2> _eggSpawnPoints;
};

/// Mirrors all that is below it for a left-handed learner.
class RiziGameElementsController : public Component {
 public:
  std::vector<Ref<SceneObject>> flipExceptions;  ///< These keep their direction.

  void Flip();
};

}  // namespace Tandrel::Rizi
