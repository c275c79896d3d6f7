#include "backend/startup/ForceUpdateBlocker.h"

#include "backend/server/BackEndAddress.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/data/Format.h"
#include "engine/data/JSONNode.h"
#include "engine/device/Device.h"
#include "engine/web/Web.h"

namespace Tandrel {

static const AssetOf<BackEndFile> forceUpdateData("Force Update Address", [](BackEndFile& file) {
  file.setting = "force-update-address";
  file.path = "/config/force-update.json";
});

static std::string CreateAntiCachedURL(const std::string& url) {
  const char joint = url.find('?') == url.npos ? '?' : '&';
  return Format("{0}{1}t={2}", url, joint, Random::Range(1'000'000, 8'000'000));
}

static int MinimumFor(const std::string& platform, const JSONNode& data) {
  for (const auto& [key, value] : data.members()) {
    if (ToLower(key) == ToLower("minimumSupportedUniversalBuildNumber" + platform)) return value.integer();
  }
  return 0;
}

Task<bool> ForceUpdateBlocker::CheckIfForceUpdateNeeded() {
  if (Device::platform() == Platform::Desktop) co_return false;  // no store updates a desktop build
  try {
    const WebResponse response =
        co_await Web::Send({.address = CreateAntiCachedURL(forceUpdateData->value()), .timeOut = 10});
    if (!response.isSuccess()) co_return false;
    const JSONNode data = JSONNode::Parse(response.body);
    co_return Device::platform() == Platform::Android
        ? universalBuildNumberAndroid < MinimumFor("Android", data)
        : universalBuildNumberiOS < MinimumFor("iOS", data);
  } catch (const std::exception& error) {
    Log::Warning(std::string("Can't tell whether an update is needed: ") + error.what());
  }
  co_return false;
}

}  // namespace Tandrel
