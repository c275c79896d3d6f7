#pragma once

#include "engine/drawing/Particles.h"
#include "foundation/Names.h"

namespace Tandrel {

/// Plays an effect, and can tell when it's over.
struct ParticleSystemPlayer {
  Ref<Particles> particles;
  bool withChildren = true;

  void Play() const { particles->Play(withChildren); }
  /// Calls back when the last particle is due to go, unless the host has been deactivated by then.
  void Play(Component& host, std::function<void()> onComplete) const {
    Play();
    host.After(particles->startDelay + particles->style.seconds + particles->style.life,
               std::move(onComplete));
  }
};

}  // namespace Tandrel
