#include "backend/analytics/AnalyticsService.h"

#include <filesystem>
#include <fstream>

#include "engine/core/App.h"
#include "engine/data/DateTime.h"
#include "engine/data/JSONNode.h"
#include "engine/device/Files.h"

namespace Zelmor {

namespace {

constexpr const char* cloudFile = "analytics-cloud.jsonl";
constexpr const char* engineFile = "analytics-engine.jsonl";

const ConfigOf<AnalyticsConfig> config([](AnalyticsConfig& config) {
  config.services = {cloudAnalytics, engineAnalytics};
});
const AtStart start(AtStart::When::BeforeFirstScene, &AnalyticsConfig::Initialize);

std::ofstream OpenToAppend(const char* file) {
  constexpr uintmax_t largest = 1'000'000;
  const std::string path = DataFolder::path() + "/" + file;
  std::error_code error;
  std::filesystem::create_directories(DataFolder::path(), error);
  if (std::filesystem::file_size(path, error) >= largest && !error) {
    std::filesystem::rename(path, path + ".old", error);
  }
  return std::ofstream(path, std::ios::app);
}

JSONNode ToJSON(const ParameterValue& parameter) {
  return std::visit([](const auto& value) { return JSONNode(value); }, parameter.objectValue());
}

void Append(const char* file, const std::string& eventName, const JSONNode::Members& parameters) {
  JSONNode line = JSONNode::Object();
  line.Set("time", DateTime::Now().ToRoundTripText());
  line.Set("name", eventName);
  if (!parameters.isEmpty()) line.Set("parameters", parameters);
  OpenToAppend(file) << line.ToJSONText() << '\n';
}

}  // namespace

void AnalyticsServiceBase::Initialize() {
  if (!std::exchange(_isInitialized, true)) DoInitialize();
}

void AnalyticsServiceBase::LogEvent(const std::string& eventName, const Parameters& parameters) {
  if (_isInitialized) DoLogEvent(eventName, parameters);
}

void CloudAnalyticsService::DoInitialize() {
  App& app = App::Current();
  app.tweens.Start(app.scenes.persistent().root(),
                   {.seconds = 0, .onComplete = [this] { CheckDependencies(); }, .isRealTime = true});
}

void CloudAnalyticsService::CheckDependencies() {
  _isReadyToUse = OpenToAppend(cloudFile).is_open();
  if (!_isReadyToUse) return Log::Error("Cloud analytics is unavailable: its file can't be written");
  Log::Info("Analytics events stay on this device");
}

void CloudAnalyticsService::DoLogEvent(const std::string& eventName, const Parameters& parameters) {
  if (!_isReadyToUse) return;
  JSONNode::Members values;
  for (const auto& [name, parameter] : parameters) {
    const JSONNode value = ToJSON(parameter);
    values[name] = value.isBoolean() ? JSONNode(int(value.boolean())) : value;
  }
  Append(cloudFile, eventName, values);
}

void EngineAnalyticsService::DoLogEvent(const std::string& eventName, const Parameters& parameters) {
  JSONNode::Members values;
  for (const auto& [name, parameter] : parameters) values[name] = ToJSON(parameter);
  Append(engineFile, eventName, values);
}

void AnalyticsConfig::Initialize() {
  if (!Instance().shouldInitializeOnAppStart) return;
  for (const Ref<AnalyticsServiceBase>& service : Instance().services) service->Initialize();
}

}  // namespace Zelmor
