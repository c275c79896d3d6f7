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

/// A screen of controls that comes, goes, opens and closes with the steps of the flow. In between, a game may
/// close it through its `canvasGroup()`; add it before that game's controllers, so that they have the last
/// word.
class MinigameInputUI : public MinigameUI {
 public:
  bool shouldInputStayDisabled =
      false;  ///< It comes back closed from a pause or from help, even if it was open.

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

/// One control for each hand. Two players take one each; one player's is chosen, and the other goes away.
template <class Input>
class MinigameAmbidextrousInputUI : public MinigameInputUI {
 public:
  std::map<InputOrientation, Ref<Input>> orientationLookup;

  Event<InputOrientation> onSetOrientation;
  Event<> onRevert;  ///< Forgets its handlers each time.

  InputOrientation orientation() const { return _orientation; }
  /// Nothing until a hand has been chosen.
  const Ref<Input>& orientatedInput() const { return _orientatedInput; }
  void SetOrientation(InputOrientation value, bool disableOtherInput = false);
  /// Offers both to one player: they look like the left one.
  void SetAmbidextrousMode();
  /// Both are back with their own looks, and no hand is chosen.
  void Revert();

 protected:
  using MinigameInputUI::MinigameInputUI;

 private:
  virtual void CopyAppearance(const Input& reference, const Ref<Input>& input) = 0;
  virtual void Offer(InputOrientation, const Ref<Input>&) {}

  InputOrientation _orientation = InputOrientation::Left;
  Ref<Input> _orientatedInput;
  bool _isSetAmbidextrous = false;
};

/// A disk in each lower corner. The picture is drawn for a right hand, and mirrored for the left.
class MinigameInputDiskUI : public MinigameAmbidextrousInputUI<DiskUI> {
 public:
  explicit MinigameInputDiskUI(const std::string& picture, const ButtonStyle& style = Theme::action);

  bool shouldBeAmbidextrous = false;  ///< No press chooses a hand: both disks stay.

  /// What either disk raises.
  Event<Pointer&> onDown, onMoved, onExecute, onUp, onCutOff;

  /// Those that are there: both, until one player has chosen a hand.
  std::vector<Ref<DiskUI>> disks() const;
  /// For a child who has a finger on a disk already, and waits for something to happen.
  void TakeRestingFingers();

 private:
  void CopyAppearance(const DiskUI& reference, const Ref<DiskUI>& disk) override;
  void Offer(InputOrientation side, const Ref<DiskUI>& disk) override;
};

/// A lollipop for each hand, out of sight until a `DiskMechanic` brings it.
class MinigameInputLollipopUI : public MinigameAmbidextrousInputUI<LollipopUI> {
 public:
  /// Each leans so many degrees away from its hand.
  explicit MinigameInputLollipopUI(float ring = 260, float lean = 15);

 private:
  void CopyAppearance(const LollipopUI& reference, const Ref<LollipopUI>& lollipop) override;
};

/// Leaves a single player one disk and one lollipop, in the tutorial and again in the game: those of the hand
/// that the game has asked for, or else those of the first press.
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
