#pragma once

#include "app-frame/catalogue/AssetKey.h"
#include "engine/core/Task.h"
#include "engine/drawing/Picture.h"
#include "foundation/tools/ScriptableConfigBase.h"

namespace Engine {
class AudioClip;
}

namespace Zelmor {

/// The web service that has recordings by their key, in several dialects.
class AudioCat : public ScriptableConfigBase<AudioCat> {
 public:
  std::string baseUrl;
  /// Relative to `baseUrl`, or absolute: "[project_code]/[dialect_code]/[audio_key].[file_extension]"
  std::string audioRequestEndpoint;
  std::string projectCode;
  std::string fileExtension = "ogg";

  static Task<Ref<AudioClip>> FetchAudioAsync(AssetKey assetKey, std::string regionCode);
};

/// The web service that has pictures by their key.
class ImageCat : public ScriptableConfigBase<ImageCat> {
 public:
  std::string baseUrl;
  std::string imageRequestEndpoint;  ///< "[project_code]/[image_key].[file_extension]"
  std::string projectCode;
  std::string fileExtension = "png";

  static Task<PictureRef> FetchSpriteAsync(AssetKey assetKey);
};

}  // namespace Zelmor
