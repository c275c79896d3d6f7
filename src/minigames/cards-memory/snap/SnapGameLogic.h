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
  bool isOnboardingFinished = true;  ///< While false, drawing past a snap isn't punished.
  BoolReference shouldForceSnap = false;
  IntReference maximumDrawableElementsBeforeASnap = 5;  ///< A deal has fewer different cards than this.
  Ref<CardPiles> cardPilesManager;
};

/// The rules: a slap on a matching pair wins the cards of the deal. They go to the opponent after a slap on a
/// pair that doesn't match, and after drawing past one that does.
class SnapGameLogic : public GameLogicController {
 public:
  Event<> onCorrectSnap, onErrorSnap;
  Event<float> onMissedSnap;  ///< Passes the seconds that naming the missed pair takes.
  Event<> onPileLeaves;       ///< The cards of a lost deal start on their way to the opponent.

  Needs<SnapMinigameData> data{*this};
  Needs<SnapMinigameUI> snapUI{*this};
  Needs<SnapAudio> audio{*this};

  CardPiles& piles() const { return *data->cardPilesManager; }
  bool canSnap() const { return piles().canSnap(); }
  /// Whether a pair lies face up and matches.
  bool IsSnap() const;
  /// The element of the last correct snap.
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
  /// Keeps the pair in sight for `seconds`, then sends the deal's cards to that player.
  void Collect(int playerIndex, float seconds);
  /// Says the words of the two open cards, and returns the seconds that this takes.
  float NamePair();
  void OnCardRevealed();

  Needs<MinigameInputStruggleDetector> _inputStruggleDetector{*this};
  Needs<MinigameAffirmationAudio> _affirmationAudio{*this};
  GameElementRef _snapped;
};

}  // namespace Tandrel::Snap
