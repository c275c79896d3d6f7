#pragma once

#include "engine/drawing/Camera.h"
#include "minigame/framework/LerpVariables.h"
#include "minigame/ui/actors/FireworksController.h"
#include "minigames/cards-memory/grumpy-moles/ZiduZezudorBurrows.h"

namespace Tandrel::ZiduZezudor {

/// A spawn weight that follows straight lines from `min` at 0, through `mid` and `secondMid` at their
/// thresholds, to `max` at 1.
struct SpawnChanceLerp : GenericMinMaxLerp<float> {
  using GenericMinMaxLerp::GenericMinMaxLerp;

  FloatReference mid, secondMid;
  FloatReference midThresholdNormal = .5f, secondMidThresholdNormal = .7f;

  float value() const {
    const float first = midThresholdNormal, second = secondMidThresholdNormal;
    if (lerp() < first) return Lerp(min, mid, InverseLerp(0, first, lerp()));
    if (lerp() <= second) return Lerp(mid, secondMid, InverseLerp(first, second, lerp()));
    return Lerp(secondMid, max, InverseLerp(second, 1, lerp()));
  }
};
using SpawnChanceLerpVariable = LerpVariable<SpawnChanceLerp>;

/// The values by which the game is tuned.
class ZiduZezudorMinigameData : public MinigameModule {
 public:
  /// The seconds between two moles at adaptiveness 0, and how many seconds less at adaptiveness 1.
  float spawnRateBaseSeconds = 3, spawnRateSpeedFactor = 1.5f;
  float hotStreakMultiplier = .5f;  ///< The share of a full streak's time that the clock gets back.
  Ref<FloatVariable> outMolePopInPopOutDurationSeconds;
  ZiduZezudorBurrowGridConfig funBurrowConfig, trickyBurrowConfig;
  Ref<Camera> renderCamera;
  std::vector<Ref<Firework>> fireworks;

  void AdjustPopInPopOutDuration(float speedFactor) {
    outMolePopInPopOutDurationSeconds->value(.5f - .25f * speedFactor);
  }
};

}  // namespace Tandrel::ZiduZezudor
