#include "minigame/models/rounds/GameTarget.h"

#include <algorithm>

namespace Tandrel {

void GameTarget::gameElement(GameElementRef value) {
  if (value == _gameElement) return;
  _gameElement = std::move(value);
  SetDirtyFlag();
}

void GameTarget::opacity(float value) {
  value = std::clamp(value, 0.f, 1.f);
  if (std::exchange(_opacity, value) != value) SetDirtyFlag();
}

void GameTarget::OnLateFrame() {
  if (!_isDirty) return;
  Refresh();
  ClearDirtyFlag();
}

}  // namespace Tandrel
