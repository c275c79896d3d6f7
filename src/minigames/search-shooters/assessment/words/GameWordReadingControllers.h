#pragma once

#include "minigames/search-shooters/assessment/words/GameWordReadingLogic.h"

namespace Tandrel::ReadingAssessor {

/// Leads all three word games. The game's first mistake is tried again without help; after every later one
/// the hand shows the answer.
class GameWordReadingController : public SectionController {
  void OnEnableModule() override;
  void SetupRound() override;
  void OnStartVisualPrompt() override { _logic->ShowWord(true); }
  void OnPromptLeave() override;
  void OnStartErrorEvent() override;
  void OnFinishErrorEvent() override;
  void ShowAnswerIfDue();

  Needs<GameWordReadingLogicBase> _logic{*this};
  Needs<GameWordReadingAudio> _audio{*this};
  bool _hasSelectedWrongAnswerPreviously = false, _isAnswerDue = false;
};

/// The steps that both word tutorials take.
class GameWordReadingTutorial : public SectionTutorial {
 protected:
  void OnStartVisualPrompt() override { logic->ShowWord(true); }
  void OnFinishVisualPrompt() override { _isWordRead = true; }

  Routine WaitForNext();
  /// Shows the word during the instruction, and waits until the child has read it.
  Routine ReadWord(std::string instruction);
  /// Asks until the answer is yes, since a tutorial's round is a true one.
  Routine AskYesOrNo();

  Needs<GameWordReadingLogicBase> logic{*this};
  Needs<EnvelopeUI> envelope{*this};

 private:
  Needs<GameWordReadingUI> _ui{*this};
  Needs<GameWordReadingAudio> _audio{*this};
  bool _isWordRead = false;
};

/// A yes/no round, then a picture round.
class WordReadingOnboardingController : public GameWordReadingTutorial {
  Routine OnboardingTutorialRoutine() override;
  Routine AskForPicture();
};

/// One yes/no round, the first of the game's content.
class NonsenseWordReadingOnboardingController : public GameWordReadingTutorial {
  Routine OnboardingTutorialRoutine() override;
};

}  // namespace Tandrel::ReadingAssessor
