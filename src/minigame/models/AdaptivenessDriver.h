#pragma once

#include "foundation/Names.h"
#include "foundation/variables/GenericReference.h"

namespace Tandrel {

/// How answers move an adaptiveness. A newcomer climbs fast until the first mistake; whoever comes back
/// starts a little below last time.
class AdaptivenessDriver {
 public:
  static constexpr float STEP_MIN = .001f, STEP_MAX = .1f;

  AdaptivenessDriver(Ref<FloatVariable> adaptiveness, Ref<FloatVariable> upStep, BoolReference hasNoPriorData)
      : _adaptiveness(adaptiveness), _upStep(upStep), _hasNoPriorData(std::move(hasNoPriorData)) {}

  float startingValue = 0, gameStartMultiplier = .9f;
  float fastPhaseUpStep = .2f, defaultUpStep = .05f, defaultDownStep = .1f;

  void MinigameStartEvent();
  void CorrectEvent();
  /// Also called for a close miss.
  void ErrorEvent();

  // These clamp the adaptiveness to 0..1, and the up step to `STEP_MIN`..`STEP_MAX`.
  void SetAdaptivenessVariable(float value);
  void AddToAdaptivenessVariable(float value);
  void MultiplyAdaptivenessVariable(float multiplier);
  void SetUpStepVariable(float value);
  void MultiplyUpStepVariable(float multiplier);

 private:
  const Ref<FloatVariable> _adaptiveness, _upStep;
  const BoolReference _hasNoPriorData;
  bool _useFastPhase = true;
};

}  // namespace Tandrel
