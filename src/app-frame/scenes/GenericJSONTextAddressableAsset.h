#pragma once

#include <optional>

#include "engine/core/Asset.h"
#include "engine/core/Event.h"
#include "engine/core/Log.h"
#include "engine/data/JSONNode.h"
#include "engine/device/ContentTable.h"
#include "engine/device/Files.h"
#include "foundation/ILoadable.h"

namespace Zelmor {

/// A value read from a JSON text in the app's content. It is read again only when its address has changed.
template <class T>
class GenericJSONTextAddressableAsset : public Asset, public ILoadable {
 public:
  Event<bool> onFinishLoading;  ///< Raised after each attempt to read, with whether it succeeded.

  bool hasLoaded() const { return _value.has_value(); }
  /// Fails unless `hasLoaded`.
  const T& value() const { return _value.value(); }
  std::string description() const override { return "Loading " + name() + "..."; }

  Task<> LoadAsync() override {
    const std::string address = this->address();
    if (hasLoaded() && address == _loadedAddress) co_return;
    _value.reset();
    Guard(name(), [&] {
      const std::string file = ContentTable::Current().FileAt(address, ".json");
      if (file.empty())
        return Log::Warning(name() + ": there is no JSON text at the address \"" + address + "\"");
      _value = Read(JSONNode::Parse(ReadFile(file)));
    });
    _loadedAddress = address;
    onFinishLoading(hasLoaded());
  }

 protected:
  virtual std::string address() const = 0;
  virtual T Read(const JSONNode& json) const = 0;

 private:
  std::optional<T> _value;
  std::string _loadedAddress;
};

}  // namespace Zelmor
