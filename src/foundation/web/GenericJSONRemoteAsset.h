#pragma once

#include <optional>

#include "engine/core/Asset.h"
#include "engine/data/JSONNode.h"
#include "engine/data/Text.h"
#include "foundation/ILoadable.h"
#include "foundation/web/IUrlSigner.h"
#include "foundation/web/RemoteAsset.h"

namespace Tandrel {

/// A value read from a JSON object in a store, once in a run. Without a store that can sign, it stays
/// absent, and loading it is no error.
template <class T>
class GenericJSONRemoteAsset : public Asset, public ILoadable {
 public:
  Ref<IUrlSigner> signer;

  bool hasLoaded() const { return _value.has_value(); }
  const T& value() const { return _value.value(); }

  Task<> LoadAsync() override {
    if (!_loading || (_loading->isDone() && !hasLoaded())) _loading = Load();
    return *_loading;
  }

 protected:
  /// The object's name without ".json".
  virtual std::string fileName() const = 0;
  virtual T Read(const JSONNode& json) const = 0;
  virtual void OnPostLoad() {}

 private:
  Task<> Load() {
    if (!signer || !signer->IsValid() || IsBlank(fileName())) co_return;
    const std::string address = co_await signer->SignUrlAsync(fileName() + ".json", std::chrono::days(1));
    _value = Read(JSONNode::Parse(co_await RemoteAsset::DownloadText(address)));
    OnPostLoad();
  }

  std::optional<T> _value;
  std::optional<Task<>> _loading;
};

}  // namespace Tandrel
