#include "foundation/web/RemoteAsset.h"

#include <algorithm>
#include <filesystem>
#include <optional>

#include "engine/core/Asset.h"
#include "engine/data/Crypto.h"
#include "engine/device/Files.h"
#include "engine/sound/AudioClip.h"
#include "engine/web/Address.h"
#include "engine/web/Web.h"

namespace Zelmor {

namespace {

std::string WithoutQuery(const std::string& address) {
  const std::optional<Address> parsed = Address::Parse(address);
  return parsed ? parsed->withoutQuery() : "";
}

/// Fetches the address and returns `make(name, body)`. `kind` is for the error message.
template <class Make>
auto Download(std::string address, const char* kind, Make make) -> Task<decltype(make("", ""))> {
  const WebResponse response = co_await Web::Send({.address = address});
  std::string problem = response.error;
  if (response.isSuccess()) {
    try {
      co_return make(WithoutQuery(address), response.body);
    } catch (const std::exception& error) {
      problem = error.what();
    }
  }
  throw RemoteAssetLoadingException(address,
                                    "Failed downloading " + std::string(kind) + " with message: " + problem);
}

/// The paths of a remote file's cached copy and of its hash. They are named by a hash of the address, so that
/// no name from outside becomes a path.
struct CacheEntry {
  std::string copy, hash;

  explicit CacheEntry(const Address& address) {
    const std::string folder = DataFolder::path() + "/RemoteAssets/";
    std::filesystem::create_directories(folder);
    const std::string key = folder + ToHex(SHA256(address.withoutQuery()));
    const std::string extension = address.extension();
    const bool isPlain = extension.size() > 1 && std::all_of(extension.begin() + 1, extension.end(),
                                                             [](char c) { return std::isalnum(uint8_t(c)); });
    copy = key + (isPlain ? extension : "");
    hash = key + ".hash";
  }
};

std::string HashAddressOf(Address address) {
  address.path.resize(address.path.size() - address.extension().size());
  return address.withoutQuery() + ".hash";
}

/// The address of the cached copy, which is refreshed first if need be; the remote address when there is no
/// copy.
Task<std::string> NearestAddress(std::string address, std::string hashAddress) {
  const std::optional<Address> parsed = Address::Parse(address);
  if (!parsed) co_return address;
  const CacheEntry entry(*parsed);
  const std::string copyAddress = Address::OfFile(entry.copy).text();

  const WebResponse hash =
      co_await Web::Send({.address = hashAddress.empty() ? HashAddressOf(*parsed) : hashAddress});
  if (FileExists(entry.copy)) {
    if (!hash.isSuccess()) co_return copyAddress;
    if (FileExists(entry.hash) && ReadFile(entry.hash) == hash.body) co_return copyAddress;
  }
  if (!hash.isSuccess()) co_return address;
  const WebResponse copy = co_await Web::Send({.address = address, .toFile = entry.copy});
  if (!copy.isSuccess()) co_return address;
  WriteFile(entry.hash, hash.body);
  co_return copyAddress;
}

}  // namespace

RemoteAssetLoadingException::RemoteAssetLoadingException(const std::string& assetPath,
                                                         const std::string& message)
    : Error(message + "\n" + WithoutQuery(assetPath)) {}

Task<std::string> RemoteAsset::DownloadText(std::string address) {
  return Download(std::move(address), "text content",
                  [](const std::string&, const std::string& content) { return content; });
}

Task<Ref<AudioClip>> RemoteAsset::DownloadAudioClip(std::string address) {
  return Download(std::move(address), "audio clip", [](const std::string& name, const std::string& content) {
    return MakeAsset<AudioClip>(name, content);
  });
}

Task<PictureRef> RemoteAsset::DownloadTexture(std::string address) {
  return Download(std::move(address), "texture", &MakePicture);
}

Task<std::string> RemoteAsset::LoadFromCacheOrDownloadText(std::string address, std::string hashAddress) {
  co_return co_await DownloadText(co_await NearestAddress(address, hashAddress));
}

Task<Ref<AudioClip>> RemoteAsset::LoadFromCacheOrDownloadAudioClip(std::string address,
                                                                   std::string hashAddress) {
  co_return co_await DownloadAudioClip(co_await NearestAddress(address, hashAddress));
}

Task<PictureRef> RemoteAsset::LoadFromCacheOrDownloadTexture(std::string address, std::string hashAddress) {
  co_return co_await DownloadTexture(co_await NearestAddress(address, hashAddress));
}

}  // namespace Zelmor
