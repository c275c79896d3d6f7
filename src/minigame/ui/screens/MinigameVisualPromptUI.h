#pragma once

#include "literacy/lumaglyph/LumaglyphDrawMode.h"
#include "minigame/models/MinigameInfo.h"
#include "minigame/models/rounds/MinigameTargetGameElement.h"
#include "minigame/ui/screens/MinigameHushUI.h"

namespace Tandrel {

/// Shows the round's target on a board, during the prompts of a game whose prompt mode is `Visual`. The game
/// around the board can still be touched.
class MinigameVisualPromptUI : public MinigameHushUI {
 public:
  enum class Mode { Image, Lumaglyph, PlainText };

  MinigameVisualPromptUI();

  Mode mode = Mode::Lumaglyph;
  /// Where the cues stand. By default a letter has its sounds around it, and a word has them above.
  Ref<LumaglyphDrawMode> drawMode;

  Event<> onNextButtonClicked;  ///< The screen then leaves the prompt by itself.

  /// The element on the board: the round's target, unless the game has set another one since.
  const GameElementRef& gameElement() const { return _gameElement; }
  void gameElement(GameElementRef value);
  float plainTextFontSize() const { return _plainTextFontSize; }
  void plainTextFontSize(float value);
  /// A game that hides the button has to end its prompts itself.
  void ShowNextButton(bool value);

 private:
  void OnEnableModule() override;
  void Build(Hush& hush) override;
  void Present();

  Needs<MinigameInfo> _info{*this};
  Needs<MinigameTargetGameElement> _target{*this};
  GameElementRef _gameElement;
  float _plainTextFontSize;
  bool _hasNextButton = true;
  Ref<Component> _page, _view;
  Ref<Button> _nextButton;
};

}  // namespace Tandrel
