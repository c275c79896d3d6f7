#pragma once

#include "minigame/models/rounds/GameElement.h"
#include "minigames/search-shooters/assessment/office/CounterUI.h"

namespace Tandrel::ReadingAssessor {

/// A postage stamp that shows an element's letter, or else its picture.
class GridButton : public Button {
 public:
  explicit GridButton(Color paper);

  const Color paper;

  const GameElementRef& gameElement() const { return _gameElement; }
  /// Nothing changes for a missing one.
  void SetGameElement(GameElementRef gameElement);

 private:
  GameElementRef _gameElement;
  Ref<Label> _letter;
  Ref<Image> _picture;
};

/// A sheet of six postage stamps to choose from. The one that is picked flies onto the pelican's letter.
class GameWordsGridUI : public CounterUI {
 public:
  GameWordsGridUI();

  Event<GameElementRef> onButtonSelected;  ///< By then every button is closed.

  /// In a random order. Buttons that are left over are hidden.
  void PopulateGrid(GameElementSet choices);
  void ToggleGridInteractability(bool value);
  bool isOpen() const { return isShown() && _buttons.front()->interactable(); }
  /// Those that show a choice.
  std::vector<Ref<GridButton>> buttons() const;
  /// Nothing when none shows that element.
  Ref<GridButton> ButtonOf(const GameElementRef& element) const;

 private:
  void OnShow() override { office->HoldLetter(true); }
  void OnHide() override;
  void Select(const GridButton& button);
  void Stick(const GridButton& button);

  Ref<Panel> _sheet;
  Ref<CanvasGroup> _look;
  std::vector<Ref<GridButton>> _buttons;
  Ref<GridButton> _stuck;
};

}  // namespace Tandrel::ReadingAssessor
