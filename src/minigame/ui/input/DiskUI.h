#pragma once

#include "engine/drawing/Picture.h"
#include "engine/ui/Theme.h"
#include "minigame/ui/input/Grip.h"

namespace Engine {
class IconButton;
class Line;
}  // namespace Engine
namespace Zelmor {
class UIAction;
}

namespace Tandrel {

/// What a game is played with: a large disc to hold down. The ring around it fills while it's held.
class DiskUI : public Grip {
 public:
  explicit DiskUI(const std::string& picture, const ButtonStyle& style = Theme::action);

  Event<Pointer&> onExecute;  ///< Raised once in each hold, when the ring is full.

  /// The seconds until the ring is full.
  float delay() const;
  void delay(float seconds);
  /// How full the ring is, from 0 to 1. The value stays until the next press.
  float hold() const { return _hold; }
  /// No `onExecute` follows from this hold.
  void CancelAction();

  const PictureRef& sprite() const;
  void sprite(PictureRef value);
  void isMirrored(bool value);

 private:
  void Press(Pointer& pointer);
  void Execute();
  void LetGo(Pointer& pointer);
  void FillRing(float share);

  const Ref<IconButton> _face;
  const Ref<UIAction> _action;
  const Ref<Line> _ring;
  float _hold = 0;
};

}  // namespace Tandrel
