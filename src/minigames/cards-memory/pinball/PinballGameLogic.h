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

/// The rules of both forms: grabbing a cup launches the ball, and the cup that catches it is the answer.
class PinballGameLogic : public GameLogicController {
 public:
  Ref<SceneObject> obscuredBand;         ///< Hides a part of the ball's path, from Tricky on.
  std::vector<Ref<Necklace>> necklaces;  ///< Filled one after the other.

  Event<> onCorrectTarget, onErrorTarget;
  /// A ball has fallen through the broken floor, and the voice line about it has ended.
  Event<> onFallThrough;
  Event<> onUnattendedBounce;  ///< A ball has hit the floor while all cups were still at home.
  Event<PinballCupType> onCupGrab, onCupDrop;

  Needs<PinballAudio> audio{*this};
  Needs<PinballMinigameCups> pinballCups{*this};
  Needs<PinballMinigameBalls> pinballBalls{*this};
  Needs<PinballMinigameWalls> pinballWalls{*this};

  void GameStartSetup();
  virtual void SetupRound(const RoundElements& roundElements);
  /// Removes the balls, and disables the cups, which sends them home.
  void Stop();
  /// Opens or closes the HUD's prompt and help buttons.
  void SetHUDButtonsInteractable(bool value);

 protected:
  void OnEnableModule() override;
  /// Whether the cup is the right answer.
  virtual bool Judge(PinballCupType cupType) = 0;
  /// Counts a ball that has hit the floor.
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

/// The form without words: both cups bear the tick, so every catch is correct.
class FunPinballGameLogic : public PinballGameLogic {
  bool Judge(PinballCupType cupType) override { return cupType == PinballCupType::Tick; }
};

/// Draws yes or no at random. But who always answers the same, or yes and no in turn, is wrong at the latest
/// the fifth time.
class FairDraw {
 public:
  bool Next();

 private:
  bool _latest = false, _hasRepeated = false;
  int _inARow = 0;  // repetitions or changes
};

/// The form with words. It shows a round's words one by one, until the spoken one has been shown and ticked.
class VoroDuvaruvGameLogic : public PinballGameLogic {
 public:
  static constexpr int decoyCount = 2;

  Event<> onCorrectRoundSuccess;  ///< The target has been ticked; comes before `onCorrectTarget`.

  Needs<MinigameVisualPromptUI> visualPromptUI{*this};
  Needs<PinballTargetDisplayUI> targetDisplayUI{*this};

  /// The order in which the words are shown: 0 is the target, and the decoys count from 1.
  void SetRoundElementSequence(std::vector<int> sequence);
  /// Draws a new order: each showing is as likely to be the target as a decoy, so that no answer can be
  /// foretold. The decoys take turns until then.
  void ShuffleRoundElementSequence();
  /// Shows the word whose turn it is.
  void SetupRound(const RoundElements& roundElements) override;
  bool isTargetShown() const { return roundElementSequenceValue() == 0; }
  PinballCupType rightCup() const { return isTargetShown() ? PinballCupType::Tick : PinballCupType::Cross; }
  /// The wrong answers given so far for the word that is shown.
  int mistakes() const { return _mistakes; }

 private:
  bool Judge(PinballCupType cupType) override;
  /// Missing the ball says nothing about reading, so it is a close miss and not an error.
  void CountBounce(MinigameCorrectnessCounter& counter) override { counter.CloseMissEvent(); }
  int roundElementSequenceValue() const;

  FairDraw _isTargetNext;
  std::vector<int> _roundElementSequence{0};
  int _roundElementIndex = 0, _mistakes = 0;
};

}  // namespace Tandrel::Pinball
