#include "scenery/Puffin.h"

#include "engine/core/Random.h"

namespace Tandrel {

Routine Puffin::Blink() {
  for (;;) {
    co_await Seconds(Random::Range(1.5f, 5.f));
    SetAnimation("blink", false, 1);
    co_await Seconds(.3);
    ClearTrack(1);
  }
}

}  // namespace Tandrel
