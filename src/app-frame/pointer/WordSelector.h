#pragma once

#include "engine/core/Component.h"
#include "engine/input/Pointer.h"
#include "engine/ui/Label.h"
#include "foundation/Names.h"

namespace Zelmor {

/// Tells which word of a text was clicked.
class WordSelector : public Component, public IPointerHandler {
 public:
  Ref<Label> richText;
  Event<int> onWordClicked;  ///< The word's index in the text, or -1 for a click beside all words.

 private:
  void OnPointerClick(Pointer& pointer) override {
    onWordClicked(richText->WordAt(pointer.worldPosition().xy()));
  }
};

}  // namespace Zelmor
