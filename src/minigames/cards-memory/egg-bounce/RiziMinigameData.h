#pragma once

#include "foundation/variables/GenericReference.h"
#include "minigame/framework/MinigameModule.h"

namespace Tandrel {
class FireworksController;
class Spawner;
}  // namespace Tandrel

namespace Tandrel::Rizi {

class RiziEgg;
class RiziLevel;
class RiziPaddle;

/// How the eggs get faster and smaller while they fly, and gentler after a lost life. Frequencies are the
/// seconds between two steps.
struct EggBalancingData {
  FloatReference initialSpeed = 5, maxSpeed = 10;
  float speedIncreaseFactor = .02f;  ///< Each step adds this share of `initialSpeed`.
  float speedIncreaseFrequency = 1;
  float speedDecreaseFactor = .2f;  ///< A lost life takes away this share of the speed gained.
  float startSize = 1, minSize = .25f, maxSize = 1;
  float sizeDecreaseValue = .01f, sizeDecreaseFrequency = 1, sizeIncreaseValue = .28f;
};

/// How a paddle gets shorter while eggs fly, and longer after a lost life.
struct PaddleBalancingData {
  float initialLength = 3, minLength = 1.62f, maxLength = 5;
  float lengthIncreaseValue = 1;
  float lengthDecreaseValue = .05f;  ///< Each step takes away this much times the frame's seconds.
  float lengthDecreaseFrequency = 1;
};

/// The eggs and paddles in play, and how hard the game has become.
class RiziMinigameData : public MinigameModule {
 public:
  Ref<RiziLevel> level;
  std::vector<Ref<RiziPaddle>> paddles;  ///< One for each player, from the left.
  Ref<Spawner> eggSpawner;
  Ref<FireworksController> fireworksController;
  EggBalancingData eggData;
  PaddleBalancingData paddleData;
  IntReference mediumAffirmationBounceCount = 5, highAffirmationBounceCount = 15;
  /// For each round number, the share of the easing that is withheld after a well-played round.
  std::vector<float> RoundResetModifiers;
  int roundHitsMin = 0, roundHitsMax = 0;  ///< The hits that count as a bad round and as a good one.

  std::vector<Ref<RiziEgg>> eggs;
  int round = -1;  ///< A game's first round is 1.
  int bounceCount = 0;
  float currentResetModifier = 1;  ///< Scales every step that eases the game.
  bool isOnboardingFinished = false;

  bool areAllEggsInactive() const;
  bool shouldTriggerMediumKey() const;
  bool shouldTriggerHighKey() const { return bounceCount > highAffirmationBounceCount; }

  void GenerateEggs();
  void ClearEggs();

  void IncreaseEggSpeed();
  void DecreaseEggSpeed();
  /// Takes the eggs from the initial speed to the game's present one within two seconds.
  void GraduallySetEggSpeed();
  void DecreaseEggSize();
  void IncreaseEggSize();
  void ResetEggSize();
  void IncreasePaddleLength() { ChangePaddleLength(paddleData.lengthIncreaseValue * currentResetModifier); }
  void DecreasePaddleLength();
  void ResetPaddleSize();
  void PerformanceBasedReset();
  void UpdateLevelCaveColor(int score);

 private:
  virtual void SetEggMovementRestrictions(RiziEgg& egg);

  void OnEnableModule() override { _eggSpeed = eggData.initialSpeed; }
  void ChangeEggSpeed(float by);
  void ChangePaddleLength(float by);
  void UpdateEggs();
  Routine EaseIntoEggSpeed(float target);

  RoutineHandle _easingIntoEggSpeed;
  float _eggSpeed = 0, _speedBeforeLaunch = 0, _eggSize = 1;
};

}  // namespace Tandrel::Rizi
