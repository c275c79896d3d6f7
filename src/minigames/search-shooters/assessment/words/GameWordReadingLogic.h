#pragma once

#include "minigame/models/MinigameTimekeeper.h"
#include "minigames/search-shooters/assessment/office/GameWordsGridUI.h"
#include "minigames/search-shooters/assessment/office/SectionControllers.h"
#include "minigames/search-shooters/assessment/words/GameWordReadingUI.h"

namespace Tandrel::ReadingAssessor {

/// The child reads a word, hears one, and says whether they are the same. The spoken word is always the
/// round's target; the written one is the target in a true round, and else its first decoy.
class GameWordReadingLogicBase : public SectionLogic {
 public:
  static constexpr int answersInAll = 16;

  int roundsScoreHasBeenConsistent = 0;  ///< Every answer after the tutorial, right or wrong.

  virtual void SetupRound(const Target& round);
  /// To be read, with the button that ends the prompt; or only to be looked at again.
  void ShowWord(bool hasNextButton);
  /// The child has read the word.
  virtual void OnPromptClosed() { envelope->ShowBack(); }
  bool isCurrentRoundCorrect() const { return _isCurrentRoundCorrect; }
  virtual bool isCurrentRoundImage() const { return false; }
  virtual Ref<Button> rightButton() const { return _ui->stamps->button(_isCurrentRoundCorrect); }

  bool isDone() const override { return roundsScoreHasBeenConsistent >= answersInAll; }
  void Close() override;

 protected:
  void OnEnableModule() override;
  void VerifyChoice(bool isRight);

  Needs<EnvelopeUI> envelope{*this};
  Needs<GameWordReadingAudio> audio{*this};

 private:
  Needs<GameWordReadingUI> _ui{*this};
  bool _isCurrentRoundCorrect = true;
};

class NonsenseWordReadingLogic : public GameWordReadingLogicBase {};

/// Where the target has a picture, the child reads the target and finds that picture among its decoys'.
class WordReadingLogic : public GameWordReadingLogicBase {
 public:
  void SetupRound(const Target& round) override;
  void OnPromptClosed() override;
  bool isCurrentRoundImage() const override { return bool(_pictured); }
  Ref<Button> rightButton() const override;
  void Close() override;

 private:
  void OnEnableModule() override;

  Needs<GameWordsGridUI> _grid{*this};
  GameElementRef _pictured;
};

/// Looks for the smallest letters that the child still reads quickly: halves them until the first mistake,
/// waits for the reading time to settle, and then goes by small steps.
class EyeTrackingLogic : public GameWordReadingLogicBase {
 public:
  enum class AdjustmentStage { NoMistakes, HasMadeMistake, ReadTimeStabilized };

  float minimumTextPromptFontSize = 20;

  void OnPromptClosed() override;

 private:
  void OnEnableModule() override;
  void AdditionalCorrectHandling();
  void AdditionalErrorHandling();
  void Resize(float fontSize);

  Needs<MinigameTimekeeper> _timekeeper{*this};
  AdjustmentStage _currentAdjustmentStage = AdjustmentStage::NoMistakes;
  float _originalFontSize = 0, _roundReadingSpeedInSeconds = 0;
};

}  // namespace Tandrel::ReadingAssessor
