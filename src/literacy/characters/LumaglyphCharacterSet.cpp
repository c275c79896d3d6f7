#include "literacy/characters/LumaglyphCharacterSet.h"

#include "literacy/characters/MicroAnimation.h"

namespace Zelmor {

template <class Key, class Value>
static Value ValueOrNothing(const std::map<Key, Value>& directory, Key key) {
  const auto entry = directory.find(key);
  return entry == directory.end() ? Value() : entry->second;
}

std::string VisualDirectorySet::GetName(PhonemeKey key) const { return ValueOrNothing(names, key); }
PictureRef VisualDirectorySet::GetPose(PhonemeKey key) const { return ValueOrNothing(poses, key); }
CharacterAnimationInfo VisualDirectorySet::GetAnimationInfo(PhonemeKey key) const {
  return ValueOrNothing(animations, key);
}

Ref<AudioClip> AudioDirectorySet::GetAudioClip(AudioType audioType, PhonemeKey phonemeKey) const {
  const Ref<PhonemeAudioDirectory> directory = ValueOrNothing(directories, audioType);
  return directory ? directory->GetAudioClip(phonemeKey) : nullptr;
}

const std::vector<PhonemeKey>& LumaglyphCharacterSet::Keys() {
  static const std::vector<PhonemeKey> keys = [] {
    std::vector<PhonemeKey> all = PhonemeKeyUtility::Keys();
    all.insert(all.begin(), PhonemeKey::MISSING);
    return all;
  }();
  return keys;
}

LumaglyphCharacter LumaglyphCharacterSet::Item(PhonemeKey key) const {
  using enum AudioDirectorySet::AudioType;
  LumaglyphCharacter character;
  if (visualSet) {
    character.characterName = visualSet->GetName(key);
    character.idlePose = visualSet->GetPose(key);
    character.animationInfo = visualSet->GetAnimationInfo(key);
  }
  if (audioSet) {
    character.plainAudio = audioSet->GetAudioClip(Plain, key);
    character.rhymeAudio = audioSet->GetAudioClip(Rhyme, key);
    character.soundAudio = audioSet->GetAudioClip(Sound, key);
  }
  return character;
}

Task<> LumaglyphCharacterLoadableSet::LoadAsync() {
  if (!audioSet) co_return;
  for (const auto& [type, directory] : audioSet->directories) co_await directory->LoadAsync();
}

}  // namespace Zelmor
