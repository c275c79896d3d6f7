#include "minigame/models/MinigameAdaptiveness.h"

#include "progress/MinigameVariables.h"

namespace Tandrel {

using namespace MinigameVariables;

void MinigameAdaptiveness::OnEnableModule() {
  Listen(_flow->entry->onVisit, [this] {
    if (_info->isOnboardingDue()) SetCustomAdaptivenessValue(0);
  });
  for (const Ref<Node>& node : {_flow->gameStart, _flow->exit, _flow->quit}) {
    Listen(node->onVisit, &MinigameAdaptiveness::RemoveCustomAdaptivenessValue);
  }
  Listen(gamingAdaptiveness->onValueChanged, &MinigameAdaptiveness::Announce);
  Announce();
}

void MinigameAdaptiveness::Announce() {
  if (!_originalAdaptiveness) onAdaptivenessValueChanged(adaptiveness());
}

float MinigameAdaptiveness::adaptiveness() const { return gamingAdaptiveness->value(); }

void MinigameAdaptiveness::adaptiveness(float value) {
  if (Clamp01(value) != adaptiveness()) gamingAdaptiveness->value(Clamp01(value));
}

void MinigameAdaptiveness::SetCustomAdaptivenessValue(float value) {
  if (!_originalAdaptiveness) _originalAdaptiveness = adaptiveness();
  adaptiveness(value);
}

void MinigameAdaptiveness::RemoveCustomAdaptivenessValue() {
  if (const auto original = std::exchange(_originalAdaptiveness, {})) adaptiveness(*original);
}

void MinigameAdaptivenessDriver::OnEnableModule() {
  Listen(_flow->gameStart->onVisit, [this] {
    BeginRound();
    MinigameStartEvent();
  });
  Listen(_flow->roundSetup->onVisit, &MinigameAdaptivenessDriver::BeginRound);
  Listen(_lifecycle->onCorrectEvent, [this] {
    if (!_lifecycle->isAnswerShown() && !std::exchange(_isFiredCorrectEvent, true)) InternalOnCorrectEvent();
  });
  Listen(_lifecycle->onErrorEvent, [this] {
    if (!std::exchange(_isFiredErrorEvent, true)) ErrorEvent();
  });
  Listen(_lifecycle->onCloseMissEvent, [this] {
    if (countsCloseMisses() && !std::exchange(_isFiredErrorEvent, true)) CloseMissEvent();
  });
}

void MinigameAdaptivenessDriver::Move(void (AdaptivenessDriver::*move)(), const Event<>& onMoved) {
  if (!_shouldUseAdaptiveness) return;
  (driver.*move)();
  onMoved();
}

MinigameGamingAdaptivenessDriver::MinigameGamingAdaptivenessDriver()
    : MinigameAdaptivenessDriver({gamingAdaptiveness, gamingAdaptivenessUpStep, isNewGamingAdaptivenessData},
                                 true) {}

void MinigameGamingAdaptivenessDriver::OnEnableModule() {
  MinigameAdaptivenessDriver::OnEnableModule();
  if (!_feedback) return;
  Listen(_feedback->onFeedbackSet, [this](int index, const std::string&) {
    if (index == MinigameFeedback::TooEasy) TooEasyFeedback();
    if (index == MinigameFeedback::TooHard) TooHardFeedback();
  });
}

// The tutorial's custom value is removed here too, since this driver may hear of the game's start before
// `MinigameAdaptiveness` does.
void MinigameGamingAdaptivenessDriver::MinigameStartEvent() {
  if (_adaptiveness) _adaptiveness->RemoveCustomAdaptivenessValue();
  driver.MinigameStartEvent();
}

void MinigameGamingAdaptivenessDriver::TooEasyFeedback() {
  driver.MultiplyUpStepVariable(feedbackStepIncreaseMultiplier);
  onTooEasyFeedback();
}

void MinigameGamingAdaptivenessDriver::TooHardFeedback() {
  driver.MultiplyUpStepVariable(feedbackStepDecreaseMultiplier);
  onTooHardFeedback();
}

MinigameLiteracyAdaptivenessDriver::MinigameLiteracyAdaptivenessDriver()
    : MinigameAdaptivenessDriver(
          {literacyAdaptiveness, literacyAdaptivenessUpStep, isNewLiteracyAdaptivenessData},
          shouldUseLiteracyAdaptiveness) {}

}  // namespace Tandrel
