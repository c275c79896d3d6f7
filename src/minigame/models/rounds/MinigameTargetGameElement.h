#pragma once

#include "minigame/framework/MinigameModule.h"
#include "minigame/models/rounds/GameElement.h"

namespace Tandrel {

/// What the learner is asked for just now, for whoever shows or says it.
class MinigameTargetGameElement : public MinigameModule {
 public:
  /// Raised on every write, also of the same element.
  Event<GameElementRef> onChanged;

  const GameElementRef& targetGameElement() const { return _targetGameElement; }
  void targetGameElement(GameElementRef value) {
    _targetGameElement = value;
    onChanged(std::move(value));
  }

 private:
  GameElementRef _targetGameElement;
};

}  // namespace Tandrel
