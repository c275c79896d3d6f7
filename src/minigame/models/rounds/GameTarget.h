#pragma once

#include "engine/core/Component.h"
#include "minigame/models/rounds/GameElement.h"

namespace Tandrel {

/// Something in the scene that shows a game element and can be picked. However often it is changed in a
/// frame, it is redrawn once, at the end.
class GameTarget : public Component {
 public:
  bool isRightTarget = false;

  const GameElementRef& gameElement() const { return _gameElement; }
  void gameElement(GameElementRef value);
  /// From 0 to 1.
  float opacity() const { return _opacity; }
  void opacity(float value);

  /// Shows the element as it is now.
  virtual void Refresh() {}
  void SetDirtyFlag() { _isDirty = true; }
  void ClearDirtyFlag() { _isDirty = false; }

 protected:
  void OnEnabled() override { Refresh(); }
  void OnLateFrame() override;

 private:
  GameElementRef _gameElement;
  float _opacity = 1;
  bool _isDirty = false;
};

}  // namespace Tandrel
