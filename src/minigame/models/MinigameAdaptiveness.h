#pragma once

#include <optional>

#include "minigame/models/AdaptivenessDriver.h"
#include "minigame/models/MinigameFlow.h"
#include "minigame/models/MinigameInfo.h"
#include "minigame/models/MinigameLifecycle.h"
#include "minigame/models/MinigameOpinions.h"

namespace Tandrel {

/// How hard the game is to play for this learner, from 0 to 1. A tutorial is held at 0.
class MinigameAdaptiveness : public MinigameModule {
 public:
  Event<float> onAdaptivenessValueChanged;  ///< Not raised while a custom value is set.

  float adaptiveness() const;
  void adaptiveness(float value);

  /// Replaces the learner's value until `RemoveCustomAdaptivenessValue`, which the game's start and exit call
  /// too.
  void SetCustomAdaptivenessValue(float value);
  void RemoveCustomAdaptivenessValue();

 private:
  void OnEnableModule() override;
  void OnDisableModule() override { RemoveCustomAdaptivenessValue(); }
  void Announce();

  Needs<MinigameFlow> _flow{*this};
  Needs<MinigameInfo> _info{*this};
  std::optional<float> _originalAdaptiveness;
};

/// Lets answers move an adaptiveness. Only the first right and the first wrong answer of each round count.
class MinigameAdaptivenessDriver : public MinigameModule {
 public:
  AdaptivenessDriver driver;

  /// Raised after an answer has moved the adaptiveness.
  Event<> onCorrectEvent, onErrorEvent, onCloseMissEvent;

  void CorrectEvent() { Move(&AdaptivenessDriver::CorrectEvent, onCorrectEvent); }
  void ErrorEvent() { Move(&AdaptivenessDriver::ErrorEvent, onErrorEvent); }
  void CloseMissEvent() { Move(&AdaptivenessDriver::ErrorEvent, onCloseMissEvent); }

 protected:
  MinigameAdaptivenessDriver(AdaptivenessDriver driver, BoolReference shouldUseAdaptiveness)
      : driver(std::move(driver)), _shouldUseAdaptiveness(std::move(shouldUseAdaptiveness)) {}

  void OnEnableModule() override;

  virtual void MinigameStartEvent() { driver.MinigameStartEvent(); }
  /// For a game that weighs a right answer in its own way.
  virtual void InternalOnCorrectEvent() { CorrectEvent(); }
  virtual bool countsCloseMisses() const { return true; }

 private:
  void BeginRound() { _isFiredCorrectEvent = _isFiredErrorEvent = false; }
  void Move(void (AdaptivenessDriver::*move)(), const Event<>& onMoved);

  Needs<MinigameFlow> _flow{*this};
  Needs<MinigameLifecycle> _lifecycle{*this};
  const BoolReference _shouldUseAdaptiveness;
  bool _isFiredCorrectEvent = false, _isFiredErrorEvent = false;
};

/// Moves the gaming adaptiveness: how hard the game is to play. The learner's answer on the feedback screen
/// changes how fast it climbs.
class MinigameGamingAdaptivenessDriver : public MinigameAdaptivenessDriver {
 public:
  MinigameGamingAdaptivenessDriver();

  float feedbackStepIncreaseMultiplier = 1.2f, feedbackStepDecreaseMultiplier = .8f;

  Event<> onTooEasyFeedback, onTooHardFeedback;

  void TooEasyFeedback();
  void TooHardFeedback();

 protected:
  void OnEnableModule() override;
  void MinigameStartEvent() override;

 private:
  Needs<MinigameAdaptiveness> _adaptiveness{*this, Optional};
  Needs<MinigameFeedback> _feedback{*this, Optional};
};

/// Moves the literacy adaptiveness: how hard the words are. It acts only in lessons that ask for it. A game
/// in which words are read adds this module.
class MinigameLiteracyAdaptivenessDriver : public MinigameAdaptivenessDriver {
 public:
  MinigameLiteracyAdaptivenessDriver();

 private:
  bool countsCloseMisses() const override { return false; }  // a clumsy hand is no misreading
};

}  // namespace Tandrel
