#pragma once

#include <optional>

#include "engine/core/Asset.h"
#include "engine/data/JSONNode.h"
#include "engine/data/Text.h"
#include "foundation/ILoadable.h"
#include "foundation/web/IUrlSigner.h"
#include "foundation/web/RemoteAsset.h"

namespace Tandrel {

/// A value parsed from a JSON file in a remote store, and loaded again only when `fileName` has changed.
/// Without a valid `signer`, loading succeeds but leaves no value.
template <class T>
class GenericJSONRemoteAsset : public Asset, public ILoadable {
 public:
  Ref<IUrlSigner> signer;

  bool hasLoaded() const { return _value.has_value(); }
  const T& value() const { return _value.value(); }

  Task<> LoadAsync() override {
    if (!_loading || _name != fileName() || (_loading->isDone() && !hasLoaded())) _loading = Load(fileName());
    return *_loading;
  }

 protected:
  /// The file's name in the store, without ".json".
  virtual std::string fileName() const = 0;
  virtual T Read(const JSONNode& json) const = 0;
  virtual void OnPostLoad() {}

 private:
  Task<> Load(std::string name) {
    _name = name;
    _value.reset();
    if (!signer || !signer->IsValid() || IsBlank(name)) co_return;
    const std::string address = co_await signer->SignUrlAsync(name + ".json", std::chrono::days(1));
    const std::string text = co_await RemoteAsset::DownloadText(address);
    if (name != _name) co_return;  // another file has been asked for meanwhile
    _value = Read(JSONNode::Parse(text));
    OnPostLoad();
  }

  std::string _name;
  std::optional<T> _value;
  std::optional<Task<>> _loading;
};

}  // namespace Tandrel
