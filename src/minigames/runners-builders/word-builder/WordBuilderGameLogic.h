#pragma once

#include "minigame/framework/LerpVariables.h"
#include "minigame/framework/spawning/Spawner.h"
#include "minigame/models/MinigameInputStruggleDetector.h"
#include "minigame/models/rounds/MinigameTargets.h"
#include "minigame/models/rounds/SpellingMinigameContentPostProcessor.h"
#include "minigame/models/rounds/WordBuilders.h"
#include "minigames/runners-builders/BuilderTurn.h"
#include "minigames/runners-builders/SpellingVoice.h"
#include "minigames/runners-builders/word-builder/WashingLine.h"
#include "minigames/runners-builders/word-builder/WordBuilderAudio.h"
#include "minigames/runners-builders/word-builder/WordBuilderCard.h"
#include "progress/MinigameVariables.h"

namespace Tandrel::WordBuilder {

/// How the game is tuned. A hand holds more cards as the child gets better.
struct WordBuilderMinigameData {
  Ref<Spawner> targetWordCardSpawner;
  float targetWordCardSpacing = .25f;
  IntLerp decoyCount{2, 4, MinigameVariables::gamingAdaptiveness};
  Vec3 handCardsSpawnPoint{.75f, -6.6f}, handCardsPivot{.75f, -4.28f};  ///< The hand stands on its pivot.
  float originalHandCardScale = 1.15f, handCardsSpacing = .42f, handWidth = 12.2f;
  float handCardSpawnDelay = .1f;
  float roundTransitionDelay = 1.5f;
};

/// A word is built from left to right. For each of its pieces the child gets a hand of cards, and the right
/// one flies to its place on the line.
class WordBuilderGameLogic : public GameLogicController {
 public:
  using Cards = std::vector<Ref<WordBuilderCard>>;

  WordBuilderMinigameData data;

  Event<> onCorrectTarget, onErrorTarget;

  int taskSequenceCount() const { return int(_gpcBuilder->gpcText().count()); }
  /// Of the piece that is wanted next.
  int currentRoundTargetIndex() const { return int(_correctWordCards.size()); }
  bool isWordComplete() const { return _gpcBuilder->isWordGuessComplete(); }
  const Cards& handCards() const { return _handCards; }
  const Cards& correctWordCards() const { return _correctWordCards; }
  /// Nothing while no hand is dealt.
  Ref<WordBuilderCard> rightCard() const;

  /// Takes the round's word apart, and deals the first hand.
  virtual void SetupRound(const RoundElements& roundElements);
  /// Does nothing while a hand is dealt, or once the word is complete.
  void SpawnHandCards();
  /// Says the sound of the card that was picked. Answers how many seconds that takes.
  float SayPick();
  /// The same, and sounds out the word that the card has completed.
  float SoundOutPick();
  /// After one mistake the wanted sound is said, and after two its card glows. A letter without a sound is
  /// announced at once, since the word doesn't tell of it.
  void ShowTheWay();
  /// The wind carries the finished word off, in the time of `roundTransitionDelay`.
  void BlowWordAway();
  void CleanupRound();

 protected:
  /// `pieces` has a target for each piece of the word.
  void BeginWord(GameElementRef word, RoundElements pieces);

 private:
  void OnFrame() override;
  void EnableHandCards(bool isEnabled);
  void SpawnTargetWordCards();
  void PositionTargetWordCards();
  void OnCardSelected(Ref<WordBuilderCard> card);
  void OnCardTouchedEarly(Ref<WordBuilderCard> card);
  void Accept(Ref<WordBuilderCard> card);
  void Refuse(Ref<WordBuilderCard> card);
  void CleanupHandCards();

  Needs<MinigameTargets> _targets{*this};
  Needs<MinigameGPCBuilder> _gpcBuilder{*this};
  Needs<MinigameLifecycle> _lifecycle{*this};
  Needs<MinigameInputStruggleDetector> _inputStruggleDetector{*this};
  Needs<WordBuilderAudio> _audio{*this};
  Needs<WashingLine> _line{*this};
  Needs<BuilderTurn> _turn{*this};
  Needs<SpellingVoice> _voice{*this};
  GameElementRef _word;
  RoundElements _roundElements;
  Cards _targetWordCards;  // invisible: they only keep the places on the line
  Cards _correctWordCards, _handCards;
  Ref<WordBuilderCard> _lastPick, _earlyPick;
  int _mistakes = 0;  // with this hand
};

/// The lesson writes out each hand; the word is made of the first piece of each target.
class NarrativeWordBuilderGameLogic : public WordBuilderGameLogic {
 public:
  void SetupRound(const RoundElements& roundElements) override;
};

}  // namespace Tandrel::WordBuilder
