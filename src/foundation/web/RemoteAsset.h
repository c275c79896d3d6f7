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

/// A failed download. Its message ends with the address, less the query, which may hold a secret.
class RemoteAssetLoadingException : public Error {
 public:
  RemoteAssetLoadingException(const std::string& assetPath, const std::string& message);
};

/// Downloads texts, recordings and pictures. Every failure is a RemoteAssetLoadingException.
struct RemoteAsset {
  static Task<std::string> DownloadText(std::string address);
  static Task<Ref<AudioClip>> DownloadAudioClip(std::string address);
  static Task<PictureRef> DownloadTexture(std::string address);

  // These keep a copy on the device and fetch the file again only when its hash file on the server has
  // changed. An empty `hashAddress` means the file's own address with the extension ".hash".
  static Task<std::string> LoadFromCacheOrDownloadText(std::string address, std::string hashAddress = {});
  static Task<Ref<AudioClip>> LoadFromCacheOrDownloadAudioClip(std::string address,
                                                               std::string hashAddress = {});
  static Task<PictureRef> LoadFromCacheOrDownloadTexture(std::string address, std::string hashAddress = {});
};

}  // namespace Zelmor
