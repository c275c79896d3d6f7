#pragma once

#include "app-frame/remote/RemoteConfig.h"
#include "foundation/json/JSONUtility.h"
#include "foundation/variables/GenericCustomVariable.h"

namespace Tandrel {

enum class RemoteStatus { Uninitialized, Found, NotFound };

/// A value of the remote configuration, for any reference to read. It keeps the last value that it had while
/// the configuration lacks its key.
///
///   const AssetOf<IntRemoteVariable> minutes("Minutes", [](auto& minutes) { minutes.Bind("minutes", 10); });
template <class T>
class GenericRemoteVariable : public GenericCustomVariable<T> {
 public:
  void Bind(std::string key, T valueUntilFound) {
    _key = std::move(key);
    _value = std::move(valueUntilFound);
  }
  /// As of the last read.
  RemoteStatus status() const { return _status; }

  T GetValue() override {
    const RemoteConfigFetcher& remote = RemoteConfigFetcher::Instance();
    if (_assignmentId == remote.assignmentId()) return _value;
    _assignmentId = remote.assignmentId();
    const JSONNode& found = remote.config()[_key];
    _status = found ? RemoteStatus::Found : RemoteStatus::NotFound;
    if (found) _value = Read(found);
    return _value;
  }

 private:
  virtual T Read(const JSONNode& json) const { return JSONUtility::Extract<T>(json); }

  std::string _key, _assignmentId;
  T _value{};
  RemoteStatus _status = RemoteStatus::Uninitialized;
};

using BoolRemoteVariable = GenericRemoteVariable<bool>;
using FloatRemoteVariable = GenericRemoteVariable<float>;
using IntRemoteVariable = GenericRemoteVariable<int>;
using StringRemoteVariable = GenericRemoteVariable<std::string>;

/// Reads as the JSON text of what stands under its key.
class JSONRemoteVariable : public StringRemoteVariable {
  std::string Read(const JSONNode& json) const override {
    return json.isText() ? json.text() : json.ToJSONText();
  }
};

}  // namespace Tandrel
