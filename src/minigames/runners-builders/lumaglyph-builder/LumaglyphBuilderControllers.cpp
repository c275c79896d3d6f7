#include "minigames/runners-builders/lumaglyph-builder/LumaglyphBuilderControllers.h"

#include "app-frame/audio/AudioChannel.h"
#include "app-frame/audio/LoadableVOXAudioEvent.h"
#include "foundation/collections/ListExtensions.h"

namespace Tandrel::LumaglyphBuilder {

void LumaglyphBuilderMinigameController::OnEnableModule() {
  RoundFlowController::OnEnableModule();
  ListenForAnswers(_logic->onCorrectTarget, _logic->onErrorTarget);
}

// The word is said once its boat can be seen.
void LumaglyphBuilderMinigameController::SetupRound() {
  _logic->SetupRound(roundElements);
  After(WordBoat::secondsToSail / 2, [this] { LeaveRoundSetup(); });
}

void LumaglyphBuilderMinigameController::OnFinishCorrectEvent() {
  if (_logic->CheckForRoundCompletion()) return EndRound();
  TaskStartEvent();
}

// The last word of the game is celebrated like any other.
void LumaglyphBuilderMinigameController::OnFinishMinigameFinishEvent() {
  flow->isLastRound = true;
  EndRound();
}

// It shows a whole drag, since the child may have let go too soon. The piece glows, and so earns nothing.
void LumaglyphBuilderMinigameController::OnTouchesInVain() {
  const auto slots = _logic->openSlots();
  if (slots.empty()) return;
  const Ref<LumaglyphBuilderSlot> slot = RandomItem(slots);
  const Ref<LumaglyphBuilderPiece> piece = _logic->PieceFor(*slot);
  if (!piece) return;
  piece->isGlowing(true);
  // After the help the word is asked for again, which would cut this line off.
  After(.2f, [this] { baseAudio->SayIfQuiet(FindVoice("lumaglyphbuilder.help.1")); });
  _handUI->ShowDrag(_handUI->WithOffset(piece), _handUI->WithOffset(slot), 2, 1.8f,
                    {this, [this] { _handUI->Hide(); }});
}

void LumaglyphBuilderMinigameController::EndRound() {
  if (_transition && _transition->isRunning()) return;
  _logic->SailOff();
  _transition = After(Seconds(WordBoat::secondsToSail), [this] { LeaveRoundStart(); });
}

void LumaglyphBuilderOnboardingController::OnEnableModule() {
  OnboardingFlowController::OnEnableModule();
  ListenForAnswers(_logic->onCorrectTarget, _logic->onErrorTarget);
}

void LumaglyphBuilderOnboardingController::OnboardingStartVisit() {
  if (!StepRoundElements()) return;
  _logic->SetupRound(roundElements);
  AudioChannel::Play(_audio->onBoardingStart, {this, &OnboardingFlowController::StartOnboardingRoutine});
}

Routine LumaglyphBuilderOnboardingController::OnboardingTutorialRoutine() {
  co_await NextFrame();
  if (_logic->CheckForRoundCompletion()) co_return;
  _spotlightUI->Show();
  _handUI->Show();
  ShowDrag(LumaglyphBuilderElement::Kind::Phoneme);
  ShowDrag(LumaglyphBuilderElement::Kind::Grapheme);
  co_await AudioChannel::Say(_audio->onBoardingInstructions);

  _handUI->Hide();
  _spotlightUI->Hide();
  if (affirmationAudio->playing()) co_return;  // a piece that was dropped meanwhile has just been judged
  lifecycle->TaskSequenceStart(_logic->taskSequenceCount());
  StartPrompt();
}

void LumaglyphBuilderOnboardingController::ShowDrag(LumaglyphBuilderElement::Kind kind) {
  auto slots = _logic->openSlots();
  std::erase_if(slots, [=](const Ref<LumaglyphBuilderSlot>& slot) { return slot->kind != kind; });
  if (slots.empty()) return;
  const Ref<LumaglyphBuilderSlot> slot = RandomItem(slots);
  const Ref<LumaglyphBuilderPiece> piece = _logic->PieceFor(*slot);
  const size_t hand = size_t(kind);
  _spotlightUI->StartFollow(2 * hand, piece);
  _spotlightUI->StartFollow(2 * hand + 1, slot);
  _handUI->hand(hand).StartMove(_handUI->WithOffset(piece), _handUI->WithOffset(slot), 6, 2,
                                {this, [=, this] { _handUI->hand(hand).Stop(); }});
}

void LumaglyphBuilderOnboardingController::OnPromptLeave() {
  OnboardingFlowController::OnPromptLeave();
  inputStruggleDetector->Restart();
  _logic->ShowTheWay();
}

void LumaglyphBuilderOnboardingController::OnStartCorrectEvent() {
  lifecycle->MarkAnswerShown();
  affirmationAudio->HoldBack(_logic->Review());
}

void LumaglyphBuilderOnboardingController::OnFinishCorrectEvent() {
  if (_logic->CheckForRoundCompletion()) return Conclude(_audio->onBoardingEnd);
  TaskStartEvent();
}

}  // namespace Tandrel::LumaglyphBuilder
