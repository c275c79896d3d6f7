#pragma once

#include "minigame/framework/FlowController.h"
#include "minigame/ui/screens/MinigameHUDUI.h"
#include "minigame/ui/tutorial/MinigameHandUI.h"
#include "minigames/search-shooters/assessment/office/PostOffice.h"

namespace Tandrel::ReadingAssessor {

/// The base of each section's rules.
class SectionLogic : public GameLogicController {
 public:
  Event<> onCorrectTarget, onErrorTarget;

  /// Whether the section has asked enough; its controller looks after each round.
  virtual bool isDone() const = 0;
  /// Takes no more answers.
  virtual void Close() = 0;
  /// Whether yes shall be right in the next round. It is about as often as no, but in no order that can be
  /// followed: who always says the same, or takes turns, gets about half right.
  bool DrawYes();

 protected:
  void Judge(bool isRight);

  Needs<MinigameInfo> info{*this};
  Needs<PostOffice> office{*this};

 private:
  int _leadOfYes = 0;
};

/// What the sections' controllers share. A round is asked again until it is answered right.
class SectionController : public RoundFlowController {
 protected:
  void OnEnableModule() override;
  void OnGameStartVisit() override { LeaveGameStart(); }
  void OnPromptVisit() override;
  void OnStartCorrectEvent() override { FallSilent(); }
  void OnStartErrorEvent() override { FallSilent(); }
  void OnFinishCorrectEvent() override { LeaveRoundStart(); }
  void OnStartTimeoutEvent() override { CloseRound(); }
  void OnRoundEndVisit() override;
  void OnGameEndVisit() override;

  /// Runs it until an answer, a new prompt or the last words come. The bar's buttons rest meanwhile.
  void Speak(Routine speech);
  /// Ends the speech, and takes the hand away.
  void FallSilent();
  void ShowAnswer(const Mark& answer);

  Needs<PostOffice> office{*this};

 private:
  void CloseRound();
  Routine RestBarDuring(Routine speech);
  void RestBar(bool value);

  Needs<SectionLogic> _rules{*this};
  Needs<MinigameHandUI> _hands{*this};
  Needs<MinigameHUDUI> _hud{*this};
  RoutineHandle _speech;
};

/// What the sections' tutorials share. Each is one routine that keeps its place by itself, so a child who
/// waits is reminded and never sent back to the beginning.
class SectionTutorial : public OnboardingFlowController {
 protected:
  void OnEnableModule() override;
  void OnboardingStartVisit() override;
  void OnboardingStartLeave() override;
  void OnNoInputEncountered() override;

  /// Says an instruction, which is also the reminder from then on.
  Routine Tell(std::string audioKey);
  Routine WaitForChild(std::function<bool()> hasActed);
  /// Sets `isAnswerRight`. An answer that has come since the last wait counts.
  Routine WaitForAnswer();
  bool hasAnswer() const { return _answer.has_value(); }

  std::string reminder;  ///< The key of what a child hears who does nothing.
  bool isAnswerRight = false;
  Needs<PostOffice> office{*this};
  Needs<MinigameHandUI> hands{*this};

 private:
  Needs<SectionLogic> _rules{*this};
  std::optional<bool> _answer;
  bool _isWaiting = false;
};

}  // namespace Tandrel::ReadingAssessor
