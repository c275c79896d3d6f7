#pragma once

#include "minigame/models/MinigameFlow.h"
#include "minigame/models/rounds/GameElement.h"
#include "minigame/ui/MinigameUI.h"

namespace Engine {
class Image;
}
namespace Zelmor {
class LumaglyphLayoutContainer;
}

namespace Tandrel::Pinball {

/// The small board that keeps the word in sight while the pearl falls. It makes way for the prompt's.
class PinballTargetDisplayUI : public MinigameUI {
 public:
  PinballTargetDisplayUI();

  bool useLumaglyph = true;  ///< Else it shows the element's picture.

  const GameElementRef& gameElement() const { return _gameElement; }
  void gameElement(GameElementRef value);

 private:
  void OnEnableModule() override;
  void OnShow() override;

  Needs<MinigameFlow> _flow{*this};
  Ref<Image> _board, _image;
  Ref<LumaglyphLayoutContainer> _word;
  GameElementRef _gameElement;
};

}  // namespace Tandrel::Pinball
