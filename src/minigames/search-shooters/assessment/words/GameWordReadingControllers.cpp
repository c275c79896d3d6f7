#include "minigames/search-shooters/assessment/words/GameWordReadingControllers.h"
#include "app-frame/audio/LoadableVOXAudioEvent.h"
#include "literacy/words/Words.h"
#include "minigames/search-shooters/assessment/office/Elements.h"

namespace Tandrel::ReadingAssessor {

void GameWordReadingController::OnEnableModule() {
  SectionController::OnEnableModule();
  Listen(_audio->onAudioPromptStart, [this] { FallSilent(); });
  Listen(_audio->onAudioPromptFinish, &GameWordReadingController::ShowAnswerIfDue);
}

void GameWordReadingController::SetupRound() {
  _isAnswerDue = false;
  _logic->SetupRound(roundElements.targets.front());
  LeaveRoundSetup();
}

void GameWordReadingController::OnPromptLeave() {
  SectionController::OnPromptLeave();
  _audio->PlayIsThisTheWordPrompt();
  _logic->OnPromptClosed();
  if (_logic->isCurrentRoundImage()) ShowAnswerIfDue();
}

void GameWordReadingController::OnStartErrorEvent() {
  SectionController::OnStartErrorEvent();
  _isAnswerDue = std::exchange(_hasSelectedWrongAnswerPreviously, true);
}

void GameWordReadingController::OnFinishErrorEvent() {
  if (flow->roundPrompt->isOnStack()) return;
  if (_logic->isCurrentRoundImage()) return StartPrompt();
  _logic->ShowWord(false);
  _audio->PlayIsThisTheWordPrompt();
}

void GameWordReadingController::ShowAnswerIfDue() {
  if (_isAnswerDue) ShowAnswer(_logic->rightButton());
}

Routine GameWordReadingTutorial::WaitForNext() {
  _ui->SetDisplayState(GameWordReadingUI::DisplayState::NextButtonOnly);
  co_await WaitForChild([this] { return !_ui->isShown(); });
}

Routine GameWordReadingTutorial::ReadWord(std::string instruction) {
  logic->ShowWord(false);
  co_await Tell(instruction);
  _isWordRead = false;
  StartPrompt();
  co_await WaitForChild([this] { return _isWordRead; });
  logic->OnPromptClosed();
}

Routine GameWordReadingTutorial::AskYesOrNo() {
  reminder = "post-words.failword.1";
  _audio->PlayIsThisTheWordPrompt();
  co_await WaitForAnswer();
  while (!isAnswerRight) {
    co_await Seconds(1);  // the mark is seen first
    logic->ShowWord(false);
    co_await Tell("post-words.failword.1");
    _audio->PlayIsThisTheWordPrompt();
    co_await Until([this] { return _ui->isShown() || hasAnswer(); });
    hands->PointAt({Mark(logic->rightButton())});
    co_await WaitForAnswer();
  }
}

Routine WordReadingOnboardingController::OnboardingTutorialRoutine() {
  envelope->ShowBack();
  co_await Tell("post-words.welcome.1");
  co_await WaitForNext();
  co_await Tell("post-words.intro.1");
  logic->SetupRound({SpokenWord(Words()["sat"])});
  co_await ReadWord("post-words.intro.2");
  co_await AskYesOrNo();
  co_await Tell("post-words.intro.3");
  co_await Tell("post-words.intro.4");
  co_await WaitForNext();
  co_await AskForPicture();
  Conclude(FindVoice("post-words.finish.1"));
}

Routine WordReadingOnboardingController::AskForPicture() {
  const auto picture = [](const char* word) { return PicturedWord(Words()[word]); };
  const Target round{picture("cat"), {picture("sun"), picture("pig")}};
  logic->SetupRound(round);
  co_await ReadWord("post-words.intro.5");
  co_await WaitForAnswer();
  while (!isAnswerRight) {
    co_await Seconds(1.4f);  // the stamp is seen first
    logic->SetupRound(round);
    co_await ReadWord("post-words.failimage.1");
    co_await Seconds(.5f);  // the sheet has come to rest
    hands->PointAt({Mark(logic->rightButton())});
    co_await WaitForAnswer();
  }
}

Routine NonsenseWordReadingOnboardingController::OnboardingTutorialRoutine() {
  if (!StepRoundElements()) co_return;
  envelope->ShowBack();
  co_await Tell("post-names.welcome.1");
  co_await WaitForNext();
  co_await Tell("post-names.intro.1");
  logic->SetupRound(roundElements.targets.front());
  co_await ReadWord("post-names.intro.2");
  co_await Tell("post-names.intro.3");
  co_await AskYesOrNo();
  Conclude(FindVoice("post-names.finish.1"));
}

}  // namespace Tandrel::ReadingAssessor
