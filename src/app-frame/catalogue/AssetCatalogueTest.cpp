#include "app-frame/catalogue/AssetCatalogue.h"

#include "engine/device/Content.h"
#include "engine/device/Files.h"
#include "engine/test/TestApp.h"
#include "engine/test/TestServer.h"
#include "foundation/web/RemoteAsset.h"

namespace Zelmor {

class AssetCatalogueTest : public TestApp {
 protected:
  TestServer server;
  const AssetKey cat{"words", "cat", 1};
};

TEST_F(AssetCatalogueTest, GivesPicturesByKey) {
  const ConfigOf<ImageCat> config;
  config->baseUrl = server.Address("/catalogue/index");
  config->projectCode = "ship";
  config->imageRequestEndpoint = "[project_code]/[image_key].[file_extension]";
  server.Serve("/catalogue/ship/words.cat.1.png", {ReadFile(ContentFile("pictures/cat.png"))});
  EXPECT_EQ(Await(ImageCat::FetchSpriteAsync(cat))->area.Size(), Vec2(256, 256));
}

TEST_F(AssetCatalogueTest, AsksForRecordingsInADialect) {
  const ConfigOf<AudioCat> config;
  config->baseUrl.clear();
  config->audioRequestEndpoint = "/[dialect_code]/[audio_key].[file_extension]";
  EXPECT_THROW(Await(AudioCat::FetchAudioAsync(cat, "en-GB")), FormatError);
  const AssetKey question{"phrases", "who is it?", 1};

  for (const std::string& base : {server.Address("/catalogue/"), std::string()}) {
    config->baseUrl = base;
    if (base.empty()) config->audioRequestEndpoint = server.Address(config->audioRequestEndpoint);
    EXPECT_THROW(Await(AudioCat::FetchAudioAsync(question, "en-GB")), RemoteAssetLoadingException);
    EXPECT_TRUE(server.requests().back().starts_with("GET /en-GB/phrases.who%20is%20it%3F.1.ogg "))
        << server.requests().back();
  }
}

}  // namespace Zelmor
