#pragma once

#include <variant>

#include "engine/drawing/Skeleton.h"
#include "foundation/collections/CollectionAsset.h"
#include "literacy/phonics/EnumAudioDirectory.h"

namespace Zelmor {

struct MicroAnimation;

/// The skeleton and animations of one character.
struct AnimationData {
  SkeletonRef skeleton;
  std::string mainAnimation;  ///< Loops on track 0.
  Ref<GenericList<MicroAnimation>> microAnimationSet;
};

/// For a character of two sounds, such as TR: it is animated as the characters of both, side by side.
struct AnimationDoubleKey {
  PhonemeKey key1, key2;
};

using CharacterAnimationInfo = std::variant<std::monostate, AnimationData, AnimationDoubleKey>;

/// The character that stands for one phoneme.
struct LumaglyphCharacter {
  std::string characterName;
  PictureRef idlePose;
  CharacterAnimationInfo animationInfo;
  Ref<AudioClip> plainAudio, rhymeAudio, soundAudio;  ///< Recordings of its name, its rhyme and its phoneme.
};

/// The characters' names, pictures and animations. A phoneme without an entry gives an empty value.
class VisualDirectorySet : public Asset {
 public:
  std::map<PhonemeKey, std::string> names;
  std::map<PhonemeKey, PictureRef> poses;
  std::map<PhonemeKey, CharacterAnimationInfo> animations;

  std::string GetName(PhonemeKey key) const;
  PictureRef GetPose(PhonemeKey key) const;
  CharacterAnimationInfo GetAnimationInfo(PhonemeKey key) const;
};

/// The characters' recordings, one directory for each AudioType.
class AudioDirectorySet : public Asset {
 public:
  enum class AudioType { Plain, Rhyme, Sound };

  std::map<AudioType, Ref<PhonemeAudioDirectory>> directories;

  Ref<AudioClip> GetAudioClip(AudioType audioType, PhonemeKey phonemeKey) const;
};

/// A character for each phoneme. They serve as cues above words, in games and lessons, and as the learners'
/// avatars.
class LumaglyphCharacterSet : public Asset {
 public:
  Ref<VisualDirectorySet> visualSet;
  Ref<AudioDirectorySet> audioSet;

  /// MISSING, then the 50 sounds.
  static const std::vector<PhonemeKey>& Keys();
  /// The character is empty for NONE. While `visualSet` or `audioSet` is missing, the fields that come from
  /// it are empty.
  LumaglyphCharacter Item(PhonemeKey key) const;
};

/// A character set whose `LoadAsync` reads all recordings ahead. `Item` also works before that.
class LumaglyphCharacterLoadableSet : public LumaglyphCharacterSet, public ILoadable {
 public:
  Task<> LoadAsync() override;
  std::string description() const override { return "Loading Lumaglyph Character Assets..."; }
};

}  // namespace Zelmor
