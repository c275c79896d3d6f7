#include "app-frame/web-pages/URLOpener.h"

#include "engine/data/Text.h"
#include "engine/device/Device.h"

namespace Zelmor {

bool URLOpener::isSecure() const {
  const std::optional<Address> address = uri();
  return address && ToLower(address->site).starts_with("https:");
}

void URLOpener::Open() const {
  if (const std::optional<Address> address = uri()) Device::OpenAddress(address->text());
}

}  // namespace Zelmor
