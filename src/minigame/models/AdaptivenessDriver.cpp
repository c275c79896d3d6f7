#include "minigame/models/AdaptivenessDriver.h"

#include <algorithm>

namespace Tandrel {

void AdaptivenessDriver::MinigameStartEvent() {
  _useFastPhase = _hasNoPriorData;
  if (_hasNoPriorData) {
    SetAdaptivenessVariable(startingValue);
  } else {
    MultiplyAdaptivenessVariable(gameStartMultiplier);
  }
  if (_hasNoPriorData || _upStep->value() == 0) SetUpStepVariable(defaultUpStep);
}

void AdaptivenessDriver::CorrectEvent() {
  AddToAdaptivenessVariable(_useFastPhase ? fastPhaseUpStep : _upStep->value());
}

void AdaptivenessDriver::ErrorEvent() {
  _useFastPhase = false;
  AddToAdaptivenessVariable(-defaultDownStep);
}

void AdaptivenessDriver::SetAdaptivenessVariable(float value) { _adaptiveness->value(Clamp01(value)); }

void AdaptivenessDriver::AddToAdaptivenessVariable(float value) {
  SetAdaptivenessVariable(_adaptiveness->value() + value);
}

void AdaptivenessDriver::MultiplyAdaptivenessVariable(float multiplier) {
  SetAdaptivenessVariable(_adaptiveness->value() * multiplier);
}

void AdaptivenessDriver::SetUpStepVariable(float value) {
  _upStep->value(std::clamp(value, STEP_MIN, STEP_MAX));
}

void AdaptivenessDriver::MultiplyUpStepVariable(float multiplier) {
  SetUpStepVariable(_upStep->value() * multiplier);
}

}  // namespace Tandrel
