#include "app-frame/catalogue/AssetCatalogue.h"
#include "engine/device/Content.h"
#include "engine/device/Settings.h"
#include "engine/web/Address.h"

namespace Zelmor {

/// The catalogues' base address: the app's own content folder, unless a setting names a web service.
static std::string BaseUrl() {
  const std::string service = Settings::Get("asset-catalogue-address");
  return service.empty() ? Address::OfFile(ContentFile("")).text() : service;
}

static const ConfigOf<AudioCat> recordings([](AudioCat& catalogue) {
  catalogue.baseUrl = BaseUrl();
  catalogue.audioRequestEndpoint = "sounds/[audio_key].[file_extension]";
});

static const ConfigOf<ImageCat> pictures([](ImageCat& catalogue) {
  catalogue.baseUrl = BaseUrl();
  catalogue.imageRequestEndpoint = "images/[image_key].png";
});

}  // namespace Zelmor
