#pragma once

#include "engine/core/Asset.h"
#include "engine/web/Address.h"
#include "foundation/Names.h"

namespace Zelmor {

/// The address of a page that opens in the system's browser.
class URLOpener : public Asset {
 public:
  std::string urlString;

  std::optional<Address> uri() const { return Address::Parse(urlString); }
  bool isValidURL() const { return uri().has_value(); }
  bool isSecure() const;
  /// Does nothing when the address isn't valid.
  void Open() const;
};

}  // namespace Zelmor
