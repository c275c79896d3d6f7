#pragma once

#include "literacy/phonics/EnumAudioDirectory.h"

namespace Zelmor {

struct Letter {
  PhonemeSequence pronunciation;  ///< The phonemes that the letter can spell, the commonest first.
  Ref<AudioClip> audio;           ///< Says the first phoneme: lessons teach sounds, not letter names.
};

/// The 26 letters. `LoadAsync` reads their recordings ahead, and `Item` also works before that.
class LetterLoadableSet : public Asset, public ILoadable {
 public:
  std::map<LetterKey, PhonemeSequence> pronunciations;
  Ref<LetterAudioDirectory> audios;

  static const std::vector<LetterKey>& Keys() { return LetterKeyUtility::Keys(); }
  /// Throws a KeyNotFoundError for a key outside A to Z.
  Letter Item(LetterKey key) const;

  Task<> LoadAsync() override;
  std::string description() const override { return "Loading Letter Assets..."; }
};

/// The English alphabet with its pronunciations.
extern const AssetOf<LetterLoadableSet> alphabet;

}  // namespace Zelmor
