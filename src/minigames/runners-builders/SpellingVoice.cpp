#include "minigames/runners-builders/SpellingVoice.h"

#include "minigame/ui/SoundingOut.h"

namespace Tandrel {

float SpellingVoice::Review(GameElementRef word, float delay, std::function<void(int)> pointOut,
                            std::function<void()> onComplete) {
  Stop();
  _speech = StartRoutine(ReviewRoutine(word, delay, std::move(pointOut), std::move(onComplete)));
  return delay + SecondsToSoundOut(*word);
}

Routine SpellingVoice::ReviewRoutine(GameElementRef word, float delay, std::function<void(int)> pointOut,
                                     std::function<void()> onComplete) {
  co_await Seconds(delay);
  co_await SoundOutWord(*_audio, word, pointOut);
  if (onComplete) onComplete();
}

void SpellingVoice::SayWanted(PhonemeKey sound, std::function<void()> pointOut) {
  Stop();
  _speech = After(Seconds(.4f), [=, this] {
    pointOut();
    _audio->SayAside({SoundOf(sound)});
  });
}

}  // namespace Tandrel
