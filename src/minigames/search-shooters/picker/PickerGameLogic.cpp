#include "minigames/search-shooters/picker/PickerGameLogic.h"

#include "app-frame/audio/AudioChannel.h"
#include "foundation/collections/ListExtensions.h"
#include "literacy/phonics/PhonicsUtility.h"
#include "minigame/ui/SoundingOut.h"

namespace Tandrel::Picker {

void PickerGameLogic::OnEnableModule() {
  Listen(pickerSelectionUI->onSelectionDisplaySelected, &PickerGameLogic::OnTriviaItemSelected);
  Listen(_quickHelp->onInstructionsPlayed, [this] { ++_mistakes; });
}

void PickerGameLogic::SetupRound(RoundElements& roundElements) {
  _mistakes = 0;
  targetSelection = First(roundElements.targets).target;
  SetupSelections(roundElements);
}

Ref<SelectionDisplay> PickerGameLogic::rightDisplay() const {
  if (isAnswered()) return {};
  for (const Ref<SelectionDisplay>& display : pickerSelectionUI->selectionItems()) {
    if (IsRight(*display)) return display;
  }
  return {};
}

void PickerGameLogic::OnTriviaItemSelected(GameElementRef gameElement, PhonemeKey phonemeKey) {
  if (isAnswered() || _inputCommitmentTracker->userHasCommittedAnInput()) return;
  _inputStruggleDetector->HoldForInput();
  _inputCommitmentTracker->CommitInput();
  StopHelping();
  for (const Ref<SelectionDisplay>& display : pickerSelectionUI->selectionItems()) {
    if (display->gameElement == gameElement && display->phonemeKey == phonemeKey) _picked = display;
  }
  if (IsRight(*_picked)) {
    targetSelection = nullptr;
    onCorrectTarget();
  } else {
    ++_mistakes;
    onErrorTarget();
  }
  AudioChannel::Play(_pickerAudio->select);
}

float PickerGameLogic::SoundOutPick() {
  return _pickerAudio->SayAside(
      {_picked->gameElement ? _picked->gameElement->audio : SoundOf(_picked->phonemeKey)});
}

void PickerGameLogic::ShowTheWay() {
  const Ref<SelectionDisplay> right = rightDisplay();
  if (!right || _mistakes == 0) return;
  if (_mistakes >= 2) {
    right->Glow();
    _lifecycle->MarkAnswerShown();
  }
  StopHelping();
  if (_mistakes >= 3 && right->gameElement) {
    _soundingOut = StartRoutine(SoundOutWord(Ref<PickerAudio>(_pickerAudio), targetSelection, [](int) {}));
  } else {
    _pickerAudio->SayAside({SoundOf(targetSelection->gPCText[0].phoneme)});
  }
}

void PickerGameLogic::StopHelping() {
  StopRoutine(_soundingOut);
  _pickerAudio->StopAside();
}

void GameElementPickerGameLogic::SetupSelections(RoundElements& roundElements) {
  GameElementSet selectionItems = roundElements.targets.front().decoys;
  selectionItems.push_back(targetSelection);
  Random::Shuffle(selectionItems);
  pickerSelectionUI->InitializeGameElementSelections(selectionItems);
}

bool GameElementPickerGameLogic::IsRight(const SelectionDisplay& display) const {
  return display.gameElement == targetSelection;
}

void SoundPickerMinigameLogic::SetupSelections(RoundElements& roundElements) {
  Random::Shuffle(roundElements.phonemeKeys);
  pickerSelectionUI->InitializePhonemeSelections(roundElements.phonemeKeys);
}

bool SoundPickerMinigameLogic::IsRight(const SelectionDisplay& display) const {
  return FirstPhonemeComparer::Compare(display.phonemeKey, targetSelection->gPCText);
}

}  // namespace Tandrel::Picker
