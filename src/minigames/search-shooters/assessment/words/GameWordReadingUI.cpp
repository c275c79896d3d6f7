#include "minigames/search-shooters/assessment/words/GameWordReadingUI.h"
#include "app-frame/audio/AudioChannel.h"
#include "app-frame/scenery/PlayButton.h"
#include "engine/core/Time.h"
#include "minigame/ui/screens/ReadingStyle.h"

namespace Tandrel::ReadingAssessor {

/// Until then nobody has read it, and a finger that taps on, or waits for the button, ends no prompt.
constexpr float secondsToSeeWord = 1;

EnvelopeUI::EnvelopeUI() {
  _letter = At(Centre, middle).Size(890, 511).Add("Letter");
  _front = _letter->Fill().Add("Front");
  _front->Fill().Add<Image>("envelope-front");
  _word = _front->At(Centre, {0, -6}).Add<Label>("", Theme::reading);
  _front->SetActive(false);
  _back = _letter->Fill().Add("Back");
  _back->Fill().Add<Image>("envelope-back");
  AddPegs(*this, middle.x, 250);

  nextButton = Named("Read").At(BottomRight).Add<PlayButton>(270);
  nextButton->onClicked += {this, [this] {
                              if (Time::now() < _wordShownAt + secondsToSeeWord) return;
                              ShowNextButton(false);
                              flow->roundPrompt->PopUntilRemoved();
                            }};
  ShowNextButton(false);
}

void EnvelopeUI::word(const std::string& value) { _word->text(value); }

void EnvelopeUI::ShowWord() {
  _word->style(ReadingStyleToFit(word(), _fontSize, 680));
  Turn(true);
}

void EnvelopeUI::ShowBack() {
  ShowNextButton(false);
  Turn(false);
}

void EnvelopeUI::Turn(bool toWord) {
  if (toWord && !isWordShown()) _wordShownAt = Time::now();
  Present(true);
  if (std::exchange(_isWordShown, toWord) == toWord) return;
  AudioChannel::Play(FindEffect("post-paper"));
  Animate({.seconds = .4f,
           .ease = EaseType::EaseInOutSine,
           .step =
               [=, this](float share) {
                 _letter->localScale({std::abs(std::cos(share * pi)), 1, 1});
                 _front->SetActive(toWord == (share >= .5f));
                 _back->SetActive(toWord != (share >= .5f));
               },
           .aspect = Aspect::Turn});
}

GameWordReadingUI::GameWordReadingUI() {
  stamps = Fill().Add<RubberStamps>(EnvelopeUI::middle);
  nextButton = Named("Next").At(BottomRight).Add<PlayButton>(270);
  nextButton->onClicked += {this, [this] { SetDisplayState(DisplayState::Clear); }};
}

void GameWordReadingUI::SetDisplayState(DisplayState state) {
  Present(state != DisplayState::Clear);
  stamps->Open(state == DisplayState::YesNo);
  if (state == DisplayState::Clear) return;  // what was there fades with the screen
  stamps->SetActive(state == DisplayState::YesNo);
  nextButton->SetActive(state == DisplayState::NextButtonOnly);
}

void GameWordReadingAudio::PlayIsThisTheWordPrompt() {
  StopPrompt();
  if (currentRoundAudio) _question = StartRoutine(Ask());
}

Routine GameWordReadingAudio::Ask() {
  onAudioPromptStart();
  co_await _office->Say("post-words.question.1");
  co_await _office->Say(currentRoundAudio);
  onAudioPromptFinish();
}

void GameWordReadingHUDController::FollowPrompts() {
  const auto offer = [this](bool value) {
    SetPromptButtonInteractable(value);
    SetHelpButtonInteractable(value);
  };
  for (Event<>* event : {&flow->roundSetup->onVisit, &flow->roundStart->onLeave, &flow->roundPrompt->onVisit,
                         &_audio->onAudioPromptStart})
    Listen(*event, [=] { offer(false); });
  Listen(_wordReadingUI->stamps->onPressed, [=] { offer(false); });
  Listen(_audio->onAudioPromptFinish, [=] { offer(true); });
}

// After the help the button is live at any moment, but a question needs a word that has been read.
void GameWordReadingHUDController::OnPromptClicked() {
  if (_wordReadingUI->stamps->isOpen()) _audio->PlayIsThisTheWordPrompt();
}

}  // namespace Tandrel::ReadingAssessor
