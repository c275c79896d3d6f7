#pragma once

#include <string>

#include "engine/core/Error.h"
#include "engine/core/Ref.h"
#include "engine/core/Task.h"
#include "engine/drawing/Picture.h"
#include "foundation/Names.h"

namespace Engine {
class AudioClip;
}

namespace Zelmor {

/// Names the asset that couldn't be loaded.
class RemoteAssetLoadingException : public Error {
 public:
  RemoteAssetLoadingException(const std::string& assetPath, const std::string& message);
};

/// Texts, recordings and pictures from web servers. What can't be had fails with a
/// RemoteAssetLoadingException.
struct RemoteAsset {
  static Task<std::string> DownloadText(std::string address);
  static Task<Ref<AudioClip>> DownloadAudioClip(std::string address);
  static Task<PictureRef> DownloadTexture(std::string address);

  // These keep a copy on the device and fetch the file again only when the small hash file beside it on the
  // server has changed. Without a hash address, it is the file's own with the extension ".hash".
  static Task<std::string> LoadFromCacheOrDownloadText(std::string address, std::string hashAddress = {});
  static Task<Ref<AudioClip>> LoadFromCacheOrDownloadAudioClip(std::string address,
                                                               std::string hashAddress = {});
  static Task<PictureRef> LoadFromCacheOrDownloadTexture(std::string address, std::string hashAddress = {});
};

}  // namespace Zelmor
