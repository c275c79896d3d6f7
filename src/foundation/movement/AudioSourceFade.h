#pragma once

#include "engine/sound/AudioSource.h"
#include "foundation/Names.h"

namespace Zelmor {

/// Changes a source's volume evenly; to be run by one of the caller's components.
Routine StartFade(Ref<AudioSource> source, float from, float to, float duration, Event<> onComplete = {});
/// From the volume that it has now.
Routine StartFade(Ref<AudioSource> source, float targetVolume, float duration, Event<> onComplete = {});

}  // namespace Zelmor
