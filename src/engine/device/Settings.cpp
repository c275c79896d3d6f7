#include "engine/device/Settings.h"

#include <cstdlib>

#include "engine/core/App.h"
#include "engine/core/Log.h"
#include "engine/data/JSONNode.h"
#include "engine/device/AppInfo.h"
#include "engine/device/Files.h"

namespace Engine {

namespace {

std::string Environment(const std::string& name) {
  const char* value = std::getenv(name.c_str());
  return value ? value : "";
}

JSONNode FromFile() {
  const std::string path = Settings::folder() + "/settings.json";
  if (!FileExists(path)) return {};
  try {
    return JSONNode::Parse(ReadFile(path));
  } catch (const Error&) {
    Log::Error("The settings can't be read: " + path);  // the error itself may quote a secret
    return {};
  }
}

struct KnownSettings {
  const JSONNode inFile = FromFile();
  JSONNode ofThisRun;
};

}  // namespace

std::string Settings::Get(const std::string& name) {
  const KnownSettings& known = RunState<KnownSettings>();
  if (const JSONNode& set = known.ofThisRun[name]) return set.text();
  const std::string given = Environment(ToUpper(Replace(std::string(AppInfo::name) + "_" + name, "-", "_")));
  return given.empty() ? known.inFile[name].text() : given;
}

std::string Settings::folder() {
  std::string all = Environment("XDG_CONFIG_HOME");
  if (all.empty()) all = Environment("HOME") + "/.config";
  return all + "/" + ToLower(AppInfo::name);
}

void Settings::Set(const std::string& name, std::string value) {
  RunState<KnownSettings>().ofThisRun.Set(name, std::move(value));
}

}  // namespace Engine
