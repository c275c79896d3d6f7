#pragma once

#include "minigame/models/MinigameAdaptiveness.h"
#include "minigame/ui/input/MinigameInputUI.h"
#include "minigames/runners-builders/platformer/Scrollers.h"
#include "minigames/runners-builders/rabbitrun/RabbitRunAudio.h"
#include "minigames/runners-builders/rabbitrun/RabbitRunMinigameData.h"

namespace Tandrel::RabbitRun {

class RabbitRunPlayer;

/// Passes the disks on to the rabbits, takes what a single rabbit meets as answers, and says what kind of
/// land comes next.
class RabbitRunGameLogic : public GameLogicController {
 public:
  Event<> onDiskDown, onDiskUp;  ///< Once the rabbits have been served.
  Event<> onOnboardingCarrotObtained;
  Event<> onCorrectEvent, onErrorEvent;

  void SetupPlayers();
  void GenerateFlatPlatform() { _data->platformIndex(PlatformIndex::Flat); }
  void GenerateCarrotPlatform() { _data->platformIndex(PlatformIndex::Carrot); }
  void GenerateComplexityPlatform() { _data->platformIndex(PlatformIndex::Game); }
  /// Stops the rabbits, with the camera close by if there is one, and says the last words.
  Routine EndSequenceRoutine();

 private:
  void OnEnableModule() override;
  void OnDiskUIDown();
  void OnDiskUIUp();
  void OnDiskUICutOff();
  void OnCharacterCarrotInteraction();
  virtual void CorrectEvent() { onCorrectEvent(); }
  virtual void ErrorEvent() { onErrorEvent(); }

  Needs<MinigameInputDiskUI> _diskUI{*this};
  Needs<RabbitRunAudio> _audio{*this};
  Needs<RabbitRunMinigameData> _data{*this};
  Needs<MinigamePlayer> _players{*this};
  std::vector<Ref<RabbitRunPlayer>> _rabbits;
  bool _isFollowingRabbit = false;
};

/// For rabbits that run on the spot. Answers only move the difficulty: nobody else hears of them.
class RabbitRunARGameLogic : public RabbitRunGameLogic {
  void CorrectEvent() override { _adaptiveness->CorrectEvent(); }
  void ErrorEvent() override { _adaptiveness->ErrorEvent(); }

  Needs<MinigameGamingAdaptivenessDriver> _adaptiveness{*this};
};

}  // namespace Tandrel::RabbitRun
