#pragma once

#include "engine/data/JSONNode.h"
#include "foundation/ILoadable.h"
#include "foundation/tools/ScriptableConfigBase.h"

namespace Tandrel {

enum class ConfigOrigin { Default, Cached, Remote };
enum class ConfigRequestStatus { None, Failed, Success, Pending };

/// Fetches the settings that can be changed without a new version of the app, and keeps the last ones on the
/// device. They are one JSON object for each environment, "ENVIRONMENT.json" below the address in the setting
/// "remote-config-address".
class RemoteConfigFetcher : public ScriptableConfigBase<RemoteConfigFetcher>, public ILoadable {
 public:
  using ScriptableConfigBase::Instance;

  bool fetchOnInitialization = true;
  std::string environmentId = "production";

  /// The values by their keys.
  const JSONNode& config() const { return _config; }
  /// A hash that identifies the current configuration; empty while there is none.
  const std::string& assignmentId() const { return _assignmentId; }
  ConfigOrigin configOrigin() const { return _origin; }
  ConfigRequestStatus configRequestStatus() const { return _status; }

  /// Starts a fetch, or joins the one under way. The task never fails: after an error, the known values stay.
  Task<> FetchAsync();
  Task<> LoadAsync() override { return FetchAsync(); }
  std::string description() const override { return "Loading Remote Configurations"; }

 private:
  void OnLoaded() override;
  Task<> Download();
  void Take(const std::string& text, ConfigOrigin origin);
  std::string cacheFile() const;

  JSONNode _config;
  std::string _assignmentId;
  ConfigOrigin _origin = ConfigOrigin::Default;
  ConfigRequestStatus _status = ConfigRequestStatus::None;
  std::optional<Task<>> _fetching;
};

}  // namespace Tandrel
