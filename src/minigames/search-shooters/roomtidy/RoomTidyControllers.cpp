#include "minigames/search-shooters/roomtidy/RoomTidyControllers.h"

#include "app-frame/audio/AudioChannel.h"
#include "foundation/collections/ListExtensions.h"
#include "minigame/ui/SoundingOut.h"

namespace Tandrel::RoomTidy {

void RoomTidyMinigameController::OnEnableModule() {
  RoundFlowController::OnEnableModule();
  ListenForAnswers(_logic->onCorrectTarget, _logic->onErrorTarget);
  Listen(_logic->onCloseMiss, &FlowController::CloseMissErrorEvent);
  Listen(_logic->onMatchableBoxed, [this] {
    if (!_logic->isRoomCleared()) TaskStartEvent();
  });
}

void RoomTidyMinigameController::SetupRound() {
  _logic->SetupRound(roundElements);
  AudioChannel::Play(_audio->newRoom);
  _logic->StartScatterMatchablesRoutine();
  LeaveRoundSetup();
}

void RoomTidyMinigameController::OnFinishCorrectEvent() {
  if (_logic->isRoomCleared()) LeaveRoundStart();
}

// It shows a whole drag, since the child may have let go too soon. That thing then earns nothing.
void RoomTidyMinigameController::OnTouchesInVain() {
  if (_logic->isRoomCleared()) return;
  const Ref<RoomTidyMatchable> thing = RandomItem(_logic->matchables());
  const Ref<RoomTidyBox> chest = _logic->BoxFor(*thing);
  if (!chest) return;
  thing->isAnswerShown = true;
  _audio->SayIfQuiet(_audio->onboardingInstruction);
  _handUI->ShowDrag(thing, chest, 2, 1.8f, {this, [this] { _handUI->Hide(); }});
}

void RoomTidyOnboardingController::OnEnableModule() {
  OnboardingFlowController::OnEnableModule();
  ListenForAnswers(_logic->onCorrectTarget, _logic->onErrorTarget);
  Listen(_logic->onCloseMiss, &FlowController::CloseMissErrorEvent);
  Listen(_logic->onMatchableBoxed, [this] {
    if (!_logic->isRoomCleared()) TaskStartEvent();
  });
  Listen(_logic->onGrab, &RoomTidyOnboardingController::StopShowing);
}

void RoomTidyOnboardingController::OnboardingStartVisit() {
  if (!StepRoundElements()) return;
  _logic->showsEveryAnswer = true;
  _logic->SetupRound(roundElements);
  AudioChannel::Play(_audio->onboardingStart, {this, [this] {
                                                 _logic->StartScatterMatchablesRoutine();
                                                 StartOnboardingRoutine();
                                               }});
}

void RoomTidyOnboardingController::OnboardingStartLeave() {
  _logic->showsEveryAnswer = false;
  StopShowing();
}

// The things can be picked up from the start, which ends the demonstration.
Routine RoomTidyOnboardingController::OnboardingTutorialRoutine() {
  if (_logic->isRoomCleared()) co_return;
  lifecycle->TaskSequenceStart(int(_logic->matchables().size()));
  TaskStartEvent();
  _logic->SetMatchableInteractable(true);
  const Ref<RoomTidyMatchable> highlightedTarget = RandomItem(_logic->matchables());
  const Ref<RoomTidyBox> highlightedBox = _logic->BoxFor(*highlightedTarget);
  co_await Seconds(1);

  _spotlightUI->Show();
  _spotlightUI->StartFollow(0, highlightedTarget);
  if (highlightedBox) _spotlightUI->StartFollow(1, highlightedBox);
  const GameElement& word = *highlightedTarget->gameElement();
  const AudioClips example{word.audio, SoundOf(word.gPCText[0].phoneme)};
  co_await Seconds(_audio->SayAside(example) + .5f);

  if (highlightedBox) {
    _handUI->ShowDrag(highlightedTarget, highlightedBox, 4, 2, {this, [this] { _handUI->Hide(); }});
  }
  co_await AudioChannel::Say(_audio->onboardingInstruction);
  _spotlightUI->Hide();
  _logic->SetMatchableInteractable(true);
  inputStruggleDetector->Restart();
}

// Another tap would end the demonstration, so the things wait for its words.
void RoomTidyOnboardingController::OnTouchesInVain() {
  StartOnboardingRoutine();
  _logic->SetMatchableInteractable(false);
}

void RoomTidyOnboardingController::StopShowing() {
  StopOnboardingRoutine();
  _handUI->Hide();
  _spotlightUI->Hide();
}

void RoomTidyOnboardingController::OnFinishCorrectEvent() {
  if (_logic->isRoomCleared()) {
    inputStruggleDetector->SetActive(false);
    After(1, [this] { Conclude(_audio->onboardingFinish); });
  } else if (std::exchange(_isFirstMatch, false)) {
    After(.5f, [this] { _audio->SayIfQuiet(_audio->onboardingFirstMatch); });
  }
}

}  // namespace Tandrel::RoomTidy
