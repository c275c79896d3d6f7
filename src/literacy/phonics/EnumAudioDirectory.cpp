#include "literacy/phonics/EnumAudioDirectory.h"

#include "app-frame/localisation/LocalizationSettings.h"

namespace Zelmor {

Ref<AudioClip> EnumAudioDirectoryBase::ClipOf(const AssetKey& assetKey) {
  return TryFindClip(Localize(assetKey, LocalizationType::NonLocalizedFallback));
}

Task<> EnumAudioDirectoryBase::LoadAsync() {
  const std::vector<AssetKey> assetKeys = valueMapping();
  int loaded = 0;
  for (const AssetKey& assetKey : assetKeys) {
    if (!ClipOf(assetKey)) Log::Error("There is no recording " + assetKey.ToString());
    if (progress) progress(++loaded, int(assetKeys.size()));
  }
  co_return;
}

}  // namespace Zelmor
