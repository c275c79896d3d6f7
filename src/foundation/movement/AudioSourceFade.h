#pragma once

#include "engine/sound/AudioSource.h"
#include "foundation/Names.h"

namespace Zelmor {

/// Changes a source's volume linearly. The caller starts the routine on a component of its own.
Routine StartFade(Ref<AudioSource> source, float from, float to, float duration, Event<> onComplete = {});
/// The same, starting from the source's current volume.
Routine StartFade(Ref<AudioSource> source, float targetVolume, float duration, Event<> onComplete = {});

}  // namespace Zelmor
