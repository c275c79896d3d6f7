#pragma once

#include <map>

#include "minigame/models/MinigameFlow.h"
#include "minigame/models/MinigameHandedness.h"
#include "minigame/models/MinigameInfo.h"
#include "minigame/ui/MinigameUI.h"
#include "minigame/ui/input/DiskUI.h"
#include "minigame/ui/input/InputOrientation.h"
#include "minigame/ui/input/LollipopUI.h"
#include "minigame/ui/input/MinigamePlayer.h"

namespace Tandrel {

/// A screen of controls whose visibility and interactability follow the steps of the flow. Between steps a
/// game may change its `canvasGroup()`; add the screen before the game's controllers, so that their changes
/// come last.
class MinigameInputUI : public MinigameUI {
 public:
  bool shouldInputStayDisabled =
      false;  ///< When true, the screen is not interactable after a pause or help, even if it was before.

 protected:
  explicit MinigameInputUI(int order);

 private:
  void OnEnableModule() override;
  void Come(bool isOpen);
  void OnInterrupted(bool isInterrupted);

  Needs<MinigameFlow> _flow{*this};
  Needs<MinigameInfo> _info{*this};
  bool _wasShown = false, _wasOpen = false;
};

/// Holds one control for each hand. Two players take one each; a single player chooses one, and the other is
/// switched off.
template <class Input>
class MinigameAmbidextrousInputUI : public MinigameInputUI {
 public:
  std::map<InputOrientation, Ref<Input>> orientationLookup;

  Event<InputOrientation> onSetOrientation;
  Event<> onRevert;  ///< Its handlers are removed after each raise.

  InputOrientation orientation() const { return _orientation; }
  /// Nothing until a hand has been chosen.
  const Ref<Input>& orientatedInput() const { return _orientatedInput; }
  void SetOrientation(InputOrientation value, bool disableOtherInput = false);
  /// Offers both controls to a single player, and makes both look like the left one.
  void SetAmbidextrousMode();
  /// Brings both controls back with their own looks, and forgets the chosen hand.
  void Revert();

 protected:
  using MinigameInputUI::MinigameInputUI;
  bool isAmbidextrous() const { return _isAmbidextrous; }

 private:
  virtual void CopyAppearance(const Input& reference, const Ref<Input>& input) = 0;

  InputOrientation _orientation = InputOrientation::Left;
  Ref<Input> _orientatedInput;
  bool _isAmbidextrous = false;
};

/// A disk in each lower corner. The picture is drawn for a right hand, and mirrored for the left. A single
/// player may press either until a finger has played with one; a thumb that only lies on a disk chooses no
/// hand.
class MinigameInputDiskUI : public MinigameAmbidextrousInputUI<DiskUI> {
 public:
  explicit MinigameInputDiskUI(const std::string& picture, const ButtonStyle& style = Theme::action);

  bool shouldBeAmbidextrous = false;  ///< When true, a press chooses no hand, and both disks stay.
  bool needsSlide = false;  ///< When true, a finger that lets go before it has slid has aimed at nothing.

  /// The events of both disks.
  Event<Pointer&> onDown, onMoved, onExecute, onUp, onCutOff;

  /// The active disks: both, until a single player has chosen a hand.
  std::vector<Ref<DiskUI>> disks() const;
  /// Counts a finger that already rests on a disk as a new press.
  void TakeRestingFingers();

 private:
  void CopyAppearance(const DiskUI& reference, const Ref<DiskUI>& disk) override;
  bool mayChooseHand() const { return isAmbidextrous() && !shouldBeAmbidextrous; }
  void OnDiskDown(InputOrientation side, Pointer& finger);
  void OnDiskUp(InputOrientation side, Pointer& finger);
};

/// A lollipop for each hand, out of sight until a `DiskMechanic` brings it.
class MinigameInputLollipopUI : public MinigameAmbidextrousInputUI<LollipopUI> {
 public:
  /// Each lollipop leans `lean` degrees away from its hand.
  explicit MinigameInputLollipopUI(float ring = 260, float lean = 15);

 private:
  void CopyAppearance(const LollipopUI& reference, const Ref<LollipopUI>& lollipop) override;
};

/// Leaves a single player one disk and one lollipop, in the tutorial and again in the game: those on the side
/// chosen on the handedness screen, or else on the side that is pressed first.
class MinigameAmbidextrousInputController : public MinigameModule {
 public:
  void SetAmbidextrousMode();
  void Revert();

 private:
  void OnEnableModule() override;
  void OnGameStart();
  void OnHandChosen(InputOrientation side);

  Needs<MinigameFlow> _flow{*this};
  Needs<MinigameInfo> _info{*this};
  Needs<MinigameHandedness> _handedness{*this, Optional};
  Needs<MinigameInputDiskUI> _disks{*this};
  Needs<MinigameInputLollipopUI> _lollipops{*this, Optional};
  Needs<MinigamePlayer> _players{*this, Optional};
};

}  // namespace Tandrel
