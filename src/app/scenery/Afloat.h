#pragma once

#include "engine/core/Component.h"
#include "foundation/Names.h"

namespace Tandrel {

/// Rocks on the waves.
class Afloat : public Component {
 private:
  void OnEnabled() override {
    Animate({.seconds = 1.4f,
             .ease = EaseType::EaseInOutSine,
             .step = [this](float share) { object().localAngles({0, 0, Blend(-6.f, 6.f, share)}); },
             .repeats = -1,
             .pingPong = true});
  }
};

}  // namespace Tandrel
