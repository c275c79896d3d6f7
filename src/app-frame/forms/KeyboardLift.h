#pragma once

#include "engine/core/Component.h"
#include "foundation/Names.h"

namespace Tandrel {

/// Slides its anchored object up while an on-screen keyboard would cover the focused field.
class KeyboardLift : public Component {
 public:
  /// How much of the screen's height such a keyboard may take.
  static constexpr float keyboardShare = .6f;

 private:
  void OnLateFrame() override;
  float WantedLift() const;

  float _lift = 0;
};

}  // namespace Tandrel
