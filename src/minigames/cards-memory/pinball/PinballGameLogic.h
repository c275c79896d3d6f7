#pragma once

#include "minigame/models/MinigameAdaptiveness.h"
#include "minigame/models/MinigameComplexity.h"
#include "minigame/models/MinigameCorrectnessCounter.h"
#include "minigame/models/MinigameInputStruggleDetector.h"
#include "minigame/ui/actors/MinigameVFXPlayer.h"
#include "minigame/ui/screens/MinigameHUDUI.h"
#include "minigame/ui/screens/MinigameVisualPromptUI.h"
#include "minigames/cards-memory/pinball/Necklace.h"
#include "minigames/cards-memory/pinball/PinballAudio.h"
#include "minigames/cards-memory/pinball/PinballBall.h"
#include "minigames/cards-memory/pinball/PinballCup.h"
#include "minigames/cards-memory/pinball/PinballTargetDisplayUI.h"
#include "minigames/cards-memory/pinball/PinballWall.h"

namespace Tandrel::Pinball {

/// The rules of both forms: taking hold of a cup drops the pearl, and the cup that catches it is the answer.
class PinballGameLogic : public GameLogicController {
 public:
  Ref<SceneObject> obscuredBand;         ///< Hides a part of the pearl's way, at the higher levels.
  std::vector<Ref<Necklace>> necklaces;  ///< Filled one after the other.

  Event<> onCorrectTarget, onErrorTarget;
  Event<> onFallThrough;       ///< A pearl has gone through the broken floor, and the learner has been told.
  Event<> onUnattendedBounce;  ///< A pearl has hit the floor, and no cup had even set out for it.
  Event<PinballCupType> onCupGrab, onCupDrop;

  Needs<PinballAudio> audio{*this};
  Needs<PinballMinigameCups> pinballCups{*this};
  Needs<PinballMinigameBalls> pinballBalls{*this};
  Needs<PinballMinigameWalls> pinballWalls{*this};

  void GameStartSetup();
  virtual void SetupRound(const RoundElements& roundElements);
  /// Takes the pearls away and sends the cups home.
  void Stop();
  /// Of the prompt and help buttons.
  void SetHUDButtonsInteractable(bool value);

 protected:
  void OnEnableModule() override;
  /// Whether the cup is the right answer.
  virtual bool Judge(PinballCupType cupType) = 0;
  /// A pearl has hit the floor.
  virtual void CountBounce(MinigameCorrectnessCounter& counter) { counter.ErrorEvent(); }

 private:
  void OnCupHold(PinballCupType cupType);
  void OnCupRelease(PinballCupType cupType);
  void OnBallCatch(PinballCup& cup);
  void OnBallHit();
  void OnBallDespawn();
  void OnWallHit(PinballWallType wallType);

  Needs<MinigameComplexity> _complexity{*this};
  Needs<MinigameInputStruggleDetector> _inputStruggleDetector{*this};
  Needs<MinigameGamingAdaptivenessDriver> _adaptivenessDriver{*this};
  Needs<MinigameCorrectnessCounter> _correctnessCounter{*this};
  Needs<MinigameVFXPlayer> _vfxPlayer{*this};
  Needs<MinigameHUDUI> _hudUI{*this};
  size_t _pinsHit = 0;
};

/// Nothing to read: its cups all bear the tick, and every catch counts.
class FunPinballGameLogic : public PinballGameLogic {
  bool Judge(PinballCupType cupType) override { return cupType == PinballCupType::Tick; }
};

/// Shows a round's words one by one, until the one that is spoken has been ticked.
class VoroDuvaruvGameLogic : public PinballGameLogic {
 public:
  static constexpr int decoyCount = 2;

  Event<> onCorrectRoundSuccess;  ///< The target has been ticked; comes before `onCorrectTarget`.

  Needs<MinigameVisualPromptUI> visualPromptUI{*this};
  Needs<PinballTargetDisplayUI> targetDisplayUI{*this};

  /// The order in which the words are shown: 0 is the target, and the decoys count from 1.
  void SetRoundElementSequence(std::vector<int> sequence);
  /// All of them, in an order of chance.
  void ShuffleRoundElementSequence();
  /// Shows the word whose turn it is.
  void SetupRound(const RoundElements& roundElements) override;
  bool isTargetShown() const { return roundElementSequenceValue() == 0; }
  PinballCupType rightCup() const { return isTargetShown() ? PinballCupType::Tick : PinballCupType::Cross; }
  /// With the word that is shown.
  int mistakes() const { return _mistakes; }

 private:
  bool Judge(PinballCupType cupType) override;
  /// A clumsy hand is no misreading.
  void CountBounce(MinigameCorrectnessCounter& counter) override { counter.CloseMissEvent(); }
  int roundElementSequenceValue() const;

  std::vector<int> _roundElementSequence{0};
  int _roundElementIndex = 0, _mistakes = 0;
};

}  // namespace Tandrel::Pinball
