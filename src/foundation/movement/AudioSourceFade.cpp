#include "foundation/movement/AudioSourceFade.h"

#include "engine/core/Math.h"
#include "engine/core/Time.h"

namespace Zelmor {

Routine StartFade(Ref<AudioSource> source, float from, float to, float duration, Event<> onComplete) {
  for (float elapsed = 0; elapsed < duration;) {
    elapsed += Time::delta();
    source->volume(Blend(from, to, Clamp01(elapsed / duration)));
    co_await NextFrame();
  }
  onComplete();
}

Routine StartFade(Ref<AudioSource> source, float targetVolume, float duration, Event<> onComplete) {
  return StartFade(source, source->volume(), targetVolume, duration, std::move(onComplete));
}

}  // namespace Zelmor
