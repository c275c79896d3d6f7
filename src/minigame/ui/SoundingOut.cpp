#include "minigame/ui/SoundingOut.h"

#include "literacy/characters/SoundFriends.h"

namespace Tandrel {

// Before the word, the piece that was pointed out last comes to rest.
static constexpr float gapBetweenSounds = .2f, breathBeforeWord = .3f;

Ref<AudioClip> SoundOf(PhonemeKey sound) {
  if (sound == PhonemeKey::NONE) return FindClip("sounds.quiet.1.en-GB");
  return soundFriends->Item(sound).soundAudio;
}

Routine SoundOutWord(Ref<MinigameAudio> audio, GameElementRef word, std::function<void(int)> pointOut) {
  const int count = int(word->gPCText.count());
  for (int index = 0; index < count; ++index) {
    const PhonemeKey sound = word->gPCText[index].phoneme;
    if (sound == PhonemeKey::NONE) continue;
    pointOut(index);
    co_await Seconds(audio->SayAside({SoundOf(sound)}) + gapBetweenSounds);
  }
  co_await Seconds(breathBeforeWord);
  for (int index = 0; index < count; ++index) pointOut(index);
  co_await Seconds(audio->SayAside({word->audio}));
}

float SecondsToSoundOut(const GameElement& word) {
  const auto length = [](const Ref<AudioClip>& clip) { return clip ? clip->length() : 0; };
  float seconds = breathBeforeWord + length(word.audio);
  for (const GPC& piece : word.gPCText) {
    if (piece.phoneme != PhonemeKey::NONE) seconds += length(SoundOf(piece.phoneme)) + gapBetweenSounds;
  }
  return seconds;
}

}  // namespace Tandrel
