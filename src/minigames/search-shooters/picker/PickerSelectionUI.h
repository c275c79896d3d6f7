#pragma once

#include "minigame/framework/spawning/Spawner.h"
#include "minigame/models/MinigameInputStruggleDetector.h"
#include "minigame/ui/MinigameUI.h"
#include "minigames/search-shooters/picker/SelectionDisplay.h"

namespace Tandrel::Picker {

/// The row of choices on the counter, and the bell that asks for the order again.
class PickerSelectionUI : public MinigameUI {
 public:
  using Displays = std::vector<Ref<SelectionDisplay>>;

  explicit PickerSelectionUI(Ref<Spawner> spawner);

  bool hideOnPrompt = false;  ///< Else the choices stay in view during a prompt.

  Event<> onBackButtonClicked, onSelectionsInitialized;
  Event<GameElementRef, PhonemeKey> onSelectionDisplaySelected;
  Event<Ref<SelectionDisplay>> onTappedWhileLocked;

  const Displays& selectionItems() const { return _selectionItems; }
  void InitializeGameElementSelections(const GameElementSet& gameElements);
  void InitializePhonemeSelections(const std::vector<PhonemeKey>& phonemeKeys);
  /// Each choice appears when the one before it has.
  void ShowSelections() { ShowFrom(0); }
  void HideSelections();
  void DespawnSelections();

 private:
  void AddSelection(GameElementRef gameElement, PhonemeKey phonemeKey);
  void LayOut();
  void ShowFrom(size_t index);

  const Ref<Spawner> _spawner;
  Displays _selectionItems;
  Ref<Component> _row;
};

/// Shows, hides, locks and unlocks that screen as the flow moves.
class PickerSelectionUIController : public MinigameModule {
  void OnEnableModule() override;
  void OnPrompt();
  void OnRoundStartResume();
  void ShowLocked();

  Needs<PickerSelectionUI> _ui{*this};
  Needs<MinigameFlow> _flow{*this};
  Needs<MinigameInputCommitmentTracker> _inputCommitmentTracker{*this};
  Ref<SelectionDisplay> _earlyPick;  ///< Tapped during the prompt; it counts once that is over.
};

}  // namespace Tandrel::Picker
