#include "app-frame/catalogue/AssetCatalogue.h"

#include "engine/data/Format.h"
#include "engine/web/Address.h"
#include "foundation/web/RemoteAsset.h"

namespace Zelmor {

namespace {

/// Fills in the endpoint's placeholders and resolves the result against `baseUrl`.
std::string BuildUri(const char* catalogue, const std::string& baseUrl, std::string endpoint,
                     std::initializer_list<std::pair<const char*, std::string>> values) {
  for (const auto& [placeholder, value] : values) endpoint = Replace(endpoint, placeholder, Escape(value));
  if (const auto address = Address::Resolve(baseUrl, endpoint)) return *address;
  throw FormatError(Format("Malformed URI in the {0} config.", catalogue));
}

}  // namespace

Task<Ref<AudioClip>> AudioCat::FetchAudioAsync(AssetKey assetKey, std::string regionCode) {
  const AudioCat& config = Instance();
  const std::string address = BuildUri("Audio Cat", config.baseUrl, config.audioRequestEndpoint,
                                       {{"[project_code]", config.projectCode},
                                        {"[file_extension]", config.fileExtension},
                                        {"[dialect_code]", regionCode},
                                        {"[audio_key]", assetKey.ToString()}});
  co_return co_await RemoteAsset::DownloadAudioClip(address);
}

Task<PictureRef> ImageCat::FetchSpriteAsync(AssetKey assetKey) {
  const ImageCat& config = Instance();
  const std::string address = BuildUri("Image Cat", config.baseUrl, config.imageRequestEndpoint,
                                       {{"[project_code]", config.projectCode},
                                        {"[file_extension]", config.fileExtension},
                                        {"[image_key]", assetKey.ToString()}});
  co_return co_await RemoteAsset::DownloadTexture(address);
}

}  // namespace Zelmor
