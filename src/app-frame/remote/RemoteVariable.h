#pragma once

#include "app-frame/remote/RemoteConfig.h"
#include "foundation/json/JSONUtility.h"
#include "foundation/variables/GenericCustomVariable.h"

namespace Tandrel {

enum class RemoteStatus { Uninitialized, Found, NotFound };

/// A value of the remote configuration, as a variable that a GenericReference can read. While the
/// configuration lacks its key, it keeps its last value.
///
///   const AssetOf<IntRemoteVariable> minutes("Minutes", [](auto& minutes) { minutes.Bind("minutes", 10); });
template <class T>
class GenericRemoteVariable : public GenericCustomVariable<T> {
 public:
  void Bind(std::string key, T valueUntilFound) {
    _key = std::move(key);
    _value = std::move(valueUntilFound);
  }
  /// Whether the key was found at the last read.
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

/// Gives the value under its key as JSON text.
class JSONRemoteVariable : public StringRemoteVariable {
  std::string Read(const JSONNode& json) const override {
    return json.isText() ? json.text() : json.ToJSONText();
  }
};

}  // namespace Tandrel
