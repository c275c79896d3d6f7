#pragma once

#include "minigame/models/MinigameLifecycle.h"
#include "minigame/ui/SoundSets.h"
#include "minigame/ui/screens/MinigameQuickHelpUI.h"
#include "minigames/search-shooters/picker/PickerSelectionUI.h"

namespace Tandrel::Picker {

/// One choice a round: judges the pick, and helps a child who has picked wrongly or waits to be told.
class PickerGameLogic : public GameLogicController {
 public:
  Event<> onCorrectTarget, onErrorTarget;

  void SetupRound(RoundElements& roundElements);
  bool isAnswered() const { return !targetSelection; }
  /// The biscuit that answers the round; nothing once the child has picked it.
  Ref<SelectionDisplay> rightDisplay() const;
  /// The latest pick.
  const Ref<SelectionDisplay>& picked() const { return _picked; }

  /// Says what has been picked, and answers how many seconds that takes.
  float SoundOutPick();
  /// After one mistake the word's first sound is said, after two the right biscuit glows, and from then on
  /// the word is sounded out too.
  void ShowTheWay();
  void StopHelping();

 protected:
  virtual void SetupSelections(RoundElements& roundElements) = 0;
  virtual bool IsRight(const SelectionDisplay& display) const = 0;

  GameElementRef targetSelection;
  Needs<PickerSelectionUI> pickerSelectionUI{*this};

 private:
  void OnEnableModule() override;
  void OnTriviaItemSelected(GameElementRef gameElement, PhonemeKey phonemeKey);

  Needs<MinigameInputStruggleDetector> _inputStruggleDetector{*this};
  Needs<MinigameInputCommitmentTracker> _inputCommitmentTracker{*this};
  Needs<MinigameLifecycle> _lifecycle{*this};
  Needs<PickerAudio> _pickerAudio{*this};
  Needs<MinigameQuickHelpUI> _quickHelp{*this};
  Ref<SelectionDisplay> _picked;
  RoutineHandle _soundingOut;
  int _mistakes = 0;  // and how often the child has needed the help
};

/// The choices are the target and its decoys; only the target itself is right.
class GameElementPickerGameLogic : public PickerGameLogic {
  void SetupSelections(RoundElements& roundElements) override;
  bool IsRight(const SelectionDisplay& display) const override;
};

/// The choices are the round's sounds; the one with which the target begins is right.
class SoundPickerMinigameLogic : public PickerGameLogic {
  void SetupSelections(RoundElements& roundElements) override;
  bool IsRight(const SelectionDisplay& display) const override;
};

}  // namespace Tandrel::Picker
