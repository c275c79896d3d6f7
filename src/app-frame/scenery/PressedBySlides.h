#pragma once

#include "engine/ui/Button.h"
#include "foundation/Names.h"

namespace Tandrel {

/// Lets a slide press its button, wherever the finger lets go: a small child may drag what it means to tap.
/// One that ends on another such button presses neither, since the child may have thought better of it.
class PressedBySlides : public Component, public IPointerHandler {
  void OnPointerUp(Pointer&) override;
  void OnPointerClick(Pointer&) override { _isClicked = true; }

  bool _isClicked = false;
};

}  // namespace Tandrel
