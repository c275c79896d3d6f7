#pragma once

#include <map>

#include "app-frame/catalogue/AssetKey.h"
#include "engine/sound/AudioClip.h"
#include "foundation/ILoadable.h"
#include "literacy/phonics/LetterKey.h"
#include "literacy/phonics/PhonemeKey.h"

namespace Zelmor {

/// Recordings of the app's own content, one for each value of an enumeration. `LoadAsync` reads them all
/// ahead; without it each is read when it is first asked for.
class EnumAudioDirectoryBase : public Asset, public ILoadable {
 public:
  Task<> LoadAsync() override;

 protected:
  /// Nothing when the content has no such recording.
  static Ref<AudioClip> ClipOf(const AssetKey& assetKey);

 private:
  virtual std::vector<AssetKey> valueMapping() const = 0;
};

template <class Enum>
class EnumAudioDirectory : public EnumAudioDirectoryBase {
 public:
  std::map<Enum, AssetKey> directory;

  Ref<AudioClip> GetAudioClip(Enum key) const {
    const auto entry = directory.find(key);
    return entry == directory.end() ? nullptr : ClipOf(entry->second);
  }

 private:
  std::vector<AssetKey> valueMapping() const override {
    std::vector<AssetKey> assetKeys;
    for (const auto& [key, assetKey] : directory) assetKeys.push_back(assetKey);
    return assetKeys;
  }
};

class LetterAudioDirectory : public EnumAudioDirectory<LetterKey> {
 public:
  std::string description() const override { return "Loading Letter audios..."; }
};

class PhonemeAudioDirectory : public EnumAudioDirectory<PhonemeKey> {
 public:
  std::string description() const override { return "Loading Lumaglyph Character audios..."; }
};

}  // namespace Zelmor
