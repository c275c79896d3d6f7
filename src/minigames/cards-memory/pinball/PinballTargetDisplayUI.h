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

/// The small board that keeps the word in sight while the ball falls. It is hidden while the prompt shows the
/// word large.
class PinballTargetDisplayUI : public MinigameUI {
 public:
  PinballTargetDisplayUI();

  bool useLumaglyph = true;  ///< When false, the board shows the element's picture instead.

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
