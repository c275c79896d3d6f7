#pragma once

#include "minigame/models/MinigameLives.h"
#include "minigames/search-shooters/assessment/office/CounterUI.h"
#include "minigames/search-shooters/assessment/office/SectionControllers.h"

namespace Tandrel::ReadingAssessor {

/// The scales, with a picture in each pan, and the stamps below them.
class PhonemicAwarenessVisualPromptUI : public CounterUI {
 public:
  PhonemicAwarenessVisualPromptUI();

  Ref<RubberStamps> stamps;

  void UpdateImages(const GameElement& left, const GameElement& right);
  /// For the word that is being said; 0 is the left one.
  void Swell(int side);
  /// The stamps are there only while they can be pressed.
  void OfferStamps(bool value);

 private:
  std::array<Ref<Image>, 2> _pictures;
};

/// Do two words of three sounds share their first, last or middle one? Every answer counts as a round, and a
/// wrong one costs a life.
class PhonemicAwarenessGameLogic : public SectionLogic {
 public:
  static constexpr int roundsInAll = 9;

  int numberOfRoundsCompleted = 0;

  /// Which sound a new round compares: three rounds each of the first, the last and the middle one.
  int DetermineTargetPhonemeIndices() const;
  /// The target is on the left, and its first decoy on the right.
  void SetupRound(const Target& round, int phonemeIndex);
  /// The sound that this round is judged by, however often it is asked.
  int phonemeIndex() const { return _phonemeIndex; }
  bool isCurrentRoundCorrect() const { return _isCurrentRoundCorrect; }

  bool isDone() const override;
  void Close() override;

 private:
  void OnEnableModule() override;
  void VerifyPlayerChoice(bool didAnswerAsCorrect);

  Needs<PhonemicAwarenessVisualPromptUI> _ui{*this};
  Needs<MinigameLives> _lives{*this};
  int _phonemeIndex = 0;
  bool _isCurrentRoundCorrect = true;
};

/// Deals two words that have one sound in common: the compared one, or else another, so that it isn't enough
/// to hear that they are alike. A word comes again only when no such pair is left of the others.
class PhonemicAwarenessPairs : public MinigameContentProvider {
 public:
  /// Their pictures are unmistakable, and each has three plain sounds.
  static const std::vector<std::string> words;

 private:
  MinigameElementSet CreateRoundElements(int count) override;
  std::optional<Target> TakePair(int phonemeIndex, bool isMatch);

  Needs<PhonemicAwarenessGameLogic> _logic{*this};
  std::vector<std::string> _unused;
};

}  // namespace Tandrel::ReadingAssessor
