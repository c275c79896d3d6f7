#include "minigame/models/rounds/MinigameContentFactory.h"

#include "literacy/characters/SoundFriends.h"
#include "literacy/phonics/GPCTextObject.h"
#include "literacy/phonics/LetterLoadableSet.h"

namespace Tandrel::MinigameContentFactory {

GameElementRef CreateGameElement(LetterKey letter) {
  return MakeGameElement(
      {.letterKey = letter, .gPCText = GPCTextObject::ToGPC(letter), .audio = alphabet->Item(letter).audio});
}

GameElementRef CreateGameElement(PhonemeKey sound, AudioType audioType) {
  const LumaglyphCharacter character = soundFriends->Item(sound);
  return MakeGameElement(
      {.phonemeKey = sound,
       .gPCText = GPCTextObject::ToGPC(sound),
       .audio = audioType == AudioType::Short ? character.plainAudio : character.rhymeAudio,
       .image = character.idlePose});
}

GameElementRef CreateGameElement(GPCText text) { return MakeGameElement({.gPCText = std::move(text)}); }

}  // namespace Tandrel::MinigameContentFactory
