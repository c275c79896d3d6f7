#pragma once

#include "minigame/models/MinigameInputStruggleDetector.h"
#include "minigame/ui/MinigameAffirmationAudio.h"
#include "minigames/cards-memory/snap/CardPiles.h"
#include "minigames/cards-memory/snap/SnapAudio.h"
#include "minigames/cards-memory/snap/SnapMinigameUI.h"

namespace Tandrel::Snap {

/// How the game is tuned, and the piles that it is played with.
class SnapMinigameData : public MinigameModule {
 public:
  bool isOnboardingFinished = true;  ///< Until then no snap can be missed.
  BoolReference shouldForceSnap = false;
  IntReference maximumDrawableElementsBeforeASnap = 5;  ///< Always fewer than these.
  Ref<CardPiles> cardPilesManager;
};

/// The rules: who slaps a matching pair wins the cards of the deal. They go to the opponent for a slap on
/// another pair, and for drawing past a matching one.
class SnapGameLogic : public GameLogicController {
 public:
  Event<> onCorrectSnap, onErrorSnap;
  Event<float> onMissedSnap;  ///< With the seconds for which the pair is being named.
  Event<> onPileLeaves;       ///< For the opponent's side of the table.

  Needs<SnapMinigameData> data{*this};
  Needs<SnapMinigameUI> snapUI{*this};
  Needs<SnapAudio> audio{*this};

  CardPiles& piles() const { return *data->cardPilesManager; }
  bool canSnap() const { return piles().canSnap(); }
  /// Whether a pair lies face up and matches.
  bool IsSnap() const;
  /// What the last pair that was slapped rightly has shown.
  const GameElementRef& snapped() const { return _snapped; }

  /// Deals from the round's targets.
  void SetupRound(const RoundElements& roundElements) { SetupRound(roundElements, data->shouldForceSnap); }
  void SetupRound(const RoundElements& roundElements, bool shouldForceSnap);
  void Draw();
  void Snap(int playerIndex);
  void SetButtonsInteractable(bool value);

 private:
  void OnEnableModule() override;
  void OnCardsTouched();
  /// Gives the deal away, once the pair has been in sight for so many seconds more.
  void Collect(int playerIndex, float seconds);
  /// Answers how long it takes.
  float NamePair();
  void OnCardRevealed();

  Needs<MinigameInputStruggleDetector> _inputStruggleDetector{*this};
  Needs<MinigameAffirmationAudio> _affirmationAudio{*this};
  GameElementRef _snapped;
};

}  // namespace Tandrel::Snap
