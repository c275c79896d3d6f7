#include "literacy/catalogue/AssetCatalogue.h"

#include "engine/data/Text.h"
#include "engine/web/Address.h"
#include "foundation/web/RemoteAsset.h"

namespace Zelmor {

namespace {

/// Fills in the endpoint's placeholders and looks at the result from the base address.
std::string BuildUri(const std::string& baseUrl, std::string endpoint,
                     std::initializer_list<std::pair<const char*, std::string>> values) {
  for (const auto& [placeholder, value] : values) endpoint = Replace(endpoint, placeholder, value);
  if (Address::Parse(endpoint)) return endpoint;
  const std::optional<Address> base = Address::Parse(baseUrl);
  if (!base) throw FormatError("Malformed URI in the catalogue's configuration.");
  if (endpoint.starts_with('/')) return base->site + endpoint;
  return base->site + base->path.substr(0, base->path.rfind('/') + 1) + endpoint;
}

}  // namespace

Task<Ref<AudioClip>> AudioCat::FetchAudioAsync(AssetKey assetKey, std::string regionCode) {
  const AudioCat& config = Instance();
  co_return co_await RemoteAsset::DownloadAudioClip(BuildUri(config.baseUrl, config.audioRequestEndpoint,
                                                             {{"[project_code]", config.projectCode},
                                                              {"[file_extension]", config.fileExtension},
                                                              {"[dialect_code]", regionCode},
                                                              {"[audio_key]", assetKey.ToString()}}));
}

Task<PictureRef> ImageCat::FetchSpriteAsync(AssetKey assetKey) {
  const ImageCat& config = Instance();
  co_return co_await RemoteAsset::DownloadTexture(BuildUri(config.baseUrl, config.imageRequestEndpoint,
                                                           {{"[project_code]", config.projectCode},
                                                            {"[file_extension]", "png"},
                                                            {"[image_key]", assetKey.ToString()}}));
}

}  // namespace Zelmor
