#pragma once

#include <variant>

#include "engine/drawing/Skeleton.h"
#include "foundation/collections/CollectionAsset.h"
#include "literacy/phonics/EnumAudioDirectory.h"

namespace Zelmor {

struct MicroAnimation;

/// A character as a figure that moves.
struct AnimationData {
  SkeletonRef skeleton;
  std::string mainAnimation;  ///< Loops on track 0.
  Ref<GenericList<MicroAnimation>> microAnimationSet;
};

/// A character that is introduced as two others side by side.
struct AnimationDoubleKey {
  PhonemeKey key1, key2;
};

using AnimationInfo = std::variant<std::monostate, AnimationData, AnimationDoubleKey>;

/// The friend who makes one sound.
struct LumaglyphCharacter {
  std::string characterName;
  PictureRef idlePose;
  AnimationInfo animationInfo;
  Ref<AudioClip> plainAudio, rhymeAudio, soundAudio;  ///< Its name, its little verse and its sound.
};

/// How the characters look. What it doesn't know of a sound reads as nothing.
class VisualDirectorySet : public Asset {
 public:
  std::map<PhonemeKey, std::string> names;
  std::map<PhonemeKey, PictureRef> poses;
  std::map<PhonemeKey, AnimationInfo> animations;

  std::string GetName(PhonemeKey key) const;
  PictureRef GetPose(PhonemeKey key) const;
  AnimationInfo GetAnimationInfo(PhonemeKey key) const;
};

/// What the characters say.
class AudioDirectorySet : public Asset {
 public:
  enum class AudioType { Plain, Rhyme, Sound };

  std::map<AudioType, Ref<PhonemeAudioDirectory>> directories;

  Ref<AudioClip> GetAudioClip(AudioType audioType, PhonemeKey phonemeKey) const;
};

/// A character for each sound: the cues above words, the cast of games and lessons, the learners' avatars.
class LumaglyphCharacterSet : public Asset {
 public:
  Ref<VisualDirectorySet> visualSet;
  Ref<AudioDirectorySet> audioSet;

  /// MISSING, then the 50 sounds.
  static const std::vector<PhonemeKey>& Keys();
  /// Empty for NONE, and in what a missing directory set would give.
  LumaglyphCharacter Item(PhonemeKey key) const;
};

/// Its characters can be asked for at any time; loading reads their recordings ahead.
class LumaglyphCharacterLoadableSet : public LumaglyphCharacterSet, public ILoadable {
 public:
  Task<> LoadAsync() override;
  std::string description() const override { return "Loading Lumaglyph Character Assets..."; }
};

}  // namespace Zelmor
