#include "app-frame/remote/RemoteConfig.h"

#include "engine/core/App.h"
#include "engine/data/Crypto.h"
#include "engine/device/Files.h"
#include "engine/device/Settings.h"
#include "foundation/web/RemoteAsset.h"

namespace Tandrel {

static const AtStart initialFetch(AtStart::When::BeforeFirstScene, [] {
  RemoteConfigFetcher& fetcher = RemoteConfigFetcher::Instance();
  if (fetcher.fetchOnInitialization) fetcher.FetchAsync();
});

std::string RemoteConfigFetcher::cacheFile() const {
  return DataFolder::path() + "/remote-config-" + environmentId + ".json";
}

void RemoteConfigFetcher::OnLoaded() {
  if (!FileExists(cacheFile())) return;
  try {
    Take(ReadFile(cacheFile()), ConfigOrigin::Cached);
  } catch (const Error& error) {
    SetAside(cacheFile(), error.what());
  }
}

Task<> RemoteConfigFetcher::FetchAsync() {
  if (!_fetching || _fetching->isDone()) _fetching = Download();
  return *_fetching;
}

Task<> RemoteConfigFetcher::Download() {
  const std::string address = Settings::Get("remote-config-address");
  _status = address.empty() ? ConfigRequestStatus::Failed : ConfigRequestStatus::Pending;
  if (address.empty()) co_return;
  try {
    const std::string text = co_await RemoteAsset::DownloadText(address + "/" + environmentId + ".json");
    Take(text, ConfigOrigin::Remote);
    _status = ConfigRequestStatus::Success;
    Guard("remote configuration", [&] { WriteFile(cacheFile(), text); });
  } catch (const Error& error) {
    _status = ConfigRequestStatus::Failed;
    Log::Warning(std::string("No remote configuration: ") + error.what());
  }
}

void RemoteConfigFetcher::Take(const std::string& text, ConfigOrigin origin) {
  JSONNode config = JSONNode::Parse(text);
  if (!config.isObject()) throw InvalidDataError("A configuration is a JSON object");
  _config = std::move(config);
  _assignmentId = ToHex(SHA256(text));
  _origin = origin;
}

}  // namespace Tandrel
