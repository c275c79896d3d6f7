#pragma once

#include "engine/drawing/Gradient.h"
#include "engine/drawing/Sprite.h"
#include "foundation/Names.h"

namespace Tandrel::Rizi {

/// The score at which the cave has its warmest colour and the thermometer pops. It takes a game with hardly a
/// miss.
constexpr int hottestScore = 20;
/// The score that stands for the far end of the cave's colour gradient.
constexpr float scoreAtEndOfGradient = 100;

/// The cave is cool and blue at first, and warms up with the score.
class RiziCaveColor : public Component {
 public:
  std::vector<Ref<Sprite>> caveSprites;
  Gradient caveColor;
  float colorLerpTimeSeconds = 3;

  /// Fades to the colour at that position of `caveColor`, from 0 to 1.
  void SetCaveColor(float value);

 private:
  void OnCreate() override { Paint(); }
  Routine LerpColorRoutine(float value);
  void Paint();

  RoutineHandle _change;
  float _curGradientNormal = 0;
};

/// The cave, with the obstacles of each complexity level. Eggs leave it on the right, or on both sides in the
/// game for two.
class RiziLevel : public Component {
 public:
  static constexpr float paddleX = 5.4f;

  explicit RiziLevel(bool isOpenOnBothSides);

  const Ref<SceneObject>& eggGroup() const { return _eggGroup; }
  const Ref<RiziCaveColor>& caveColor() const { return _caveColor; }
  /// Where eggs start, in the coordinates of `eggGroup`.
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
  const float _middle;  // the x of the middle of the area in which the eggs fly
  Ref<SceneObject> _ship, _eggGroup, _blackholeGroup, _portalGroup, _panelGroup, _funRocksGroup,
      _trickyRocksGroup, _onboardingWall;
  std::vector<Vec2> _eggSpawnPoints;
};

/// Mirrors its object, and so the whole play field, for a left-handed learner.
class RiziGameElementsController : public Component {
 public:
  std::vector<Ref<SceneObject>> flipExceptions;  ///< These objects are mirrored back.

  void Flip();
};

}  // namespace Tandrel::Rizi
