#pragma once

#include "engine/input/Pointers.h"
#include "minigame/models/MinigameFlow.h"

namespace Tandrel::Multiplayer {

/// Decides whether a second finger is felt, from the start of a game with a `MinigameFlow` until its exit.
class GameInputController : public MinigameModule {
 public:
  bool isMultiTouchEnabled = false;

 private:
  void OnEnableModule() override {
    Listen(_flow->initialize->onVisit, [this] {
      _originalMultiTouchValue = std::exchange(Pointers::Current().takesSeveral, isMultiTouchEnabled);
    });
    Listen(_flow->exit->onVisit, [this] { Pointers::Current().takesSeveral = _originalMultiTouchValue; });
  }

  Needs<MinigameFlow> _flow{*this};
  bool _originalMultiTouchValue = true;
};

}  // namespace Tandrel::Multiplayer
