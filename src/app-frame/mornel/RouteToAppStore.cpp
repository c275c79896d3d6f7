#include "app-frame/mornel/RouteToAppStore.h"

#include "engine/device/AppInfo.h"
#include "engine/device/Device.h"
#include "engine/device/Settings.h"
#include "foundation/Names.h"

namespace Mornel {

void RouteToAppStore() {
  switch (Device::platform()) {
    case Platform::Desktop: break;
    case Platform::Android:
      Device::OpenAddress(std::string("market://details?id=") + AppInfo::packageId);
      break;
    case Platform::IOS: Device::OpenAddress(Settings::Get("app-store-address")); break;
  }
}

}  // namespace Mornel
