#pragma once

#include <optional>

#include "engine/input/Pointers.h"
#include "minigame/models/MinigameFlow.h"

namespace Tandrel::Multiplayer {

/// Decides whether a second finger is felt, from the start of a game with a `MinigameFlow` until its exit or
/// the end of its scene.
class GameInputController : public MinigameModule {
 public:
  bool isMultiTouchEnabled = false;

 private:
  void OnEnableModule() override {
    Listen(_flow->initialize->onVisit, [this] {
      Restore();
      _originalMultiTouchValue = std::exchange(Pointers::Current().takesSeveral, isMultiTouchEnabled);
    });
    Listen(_flow->exit->onVisit, &GameInputController::Restore);
  }
  void OnDisableModule() override { Restore(); }

  void Restore() {
    if (const auto original = std::exchange(_originalMultiTouchValue, {}))
      Pointers::Current().takesSeveral = *original;
  }

  Needs<MinigameFlow> _flow{*this};
  std::optional<bool> _originalMultiTouchValue;
};

}  // namespace Tandrel::Multiplayer
