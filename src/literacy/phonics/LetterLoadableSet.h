#pragma once

#include "literacy/phonics/EnumAudioDirectory.h"

namespace Zelmor {

struct Letter {
  PhonemeSequence pronunciation;  ///< The sounds that it makes, the commonest first.
  Ref<AudioClip> audio;           ///< The first of them: lessons teach sounds, never names.
};

/// The 26 letters. They can be asked for at any time; loading reads their recordings ahead.
class LetterLoadableSet : public Asset, public ILoadable {
 public:
  std::map<LetterKey, PhonemeSequence> pronunciations;
  Ref<LetterAudioDirectory> audios;

  static const std::vector<LetterKey>& Keys() { return LetterKeyUtility::Keys(); }
  /// Fails with a KeyNotFoundError for what is no letter.
  Letter Item(LetterKey key) const;

  Task<> LoadAsync() override;
  std::string description() const override { return "Loading Letter Assets..."; }
};

/// The letters as English has them.
extern const AssetOf<LetterLoadableSet> alphabet;

}  // namespace Zelmor
