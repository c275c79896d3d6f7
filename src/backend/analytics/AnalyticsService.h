#pragma once

#include "backend/analytics/AnalyticsEvent.h"
#include "foundation/tools/ScriptableConfigBase.h"

namespace Zelmor {

/// A destination for analytics events. Events that are logged before it is initialised are dropped.
class AnalyticsServiceBase : public Asset {
 public:
  bool isInitialized() const { return _isInitialized; }
  /// Only the first call in a run has an effect.
  void Initialize();
  void LogEvent(const AnalyticsEvent& event) { LogEvent(event.eventName, event.parameters); }
  void LogEvent(const std::string& eventName, const Parameters& parameters = {});

 protected:
  virtual void DoInitialize() {}
  virtual void DoLogEvent(const std::string& eventName, const Parameters& parameters) = 0;

 private:
  bool _isInitialized = false;
};

// Both services keep their events on the device: a line of JSON for each, in a file of the data folder. A
// file that has grown to a megabyte gets the ending ".old", and a new one is begun.

/// Writes "analytics-cloud.jsonl", where true and false are 1 and 0. It is ready a frame after its start, if
/// the file can be written.
class CloudAnalyticsService : public AnalyticsServiceBase {
  void DoInitialize() override;
  void DoLogEvent(const std::string& eventName, const Parameters& parameters) override;
  void CheckDependencies();

  bool _isReadyToUse = false;
};

/// Writes "analytics-engine.jsonl".
class EngineAnalyticsService : public AnalyticsServiceBase {
  void DoLogEvent(const std::string& eventName, const Parameters& parameters) override;
};

inline const AssetOf<CloudAnalyticsService> cloudAnalytics("Cloud analytics");
inline const AssetOf<EngineAnalyticsService> engineAnalytics("Engine analytics");

/// The services that start with the app.
class AnalyticsConfig : public ScriptableConfigBase<AnalyticsConfig> {
 public:
  bool shouldInitializeOnAppStart = true;
  std::vector<Ref<AnalyticsServiceBase>> services;

  static void Initialize();
};

}  // namespace Zelmor
