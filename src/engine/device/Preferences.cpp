#include "engine/device/Preferences.h"

#include "engine/core/App.h"
#include "engine/core/Log.h"
#include "engine/device/Files.h"

namespace Engine {

namespace {

struct Known {
  const std::string path = DataFolder::path() + "/preferences.json";
  JSONNode values = JSONNode::Object();
  bool isChanged = false;

  Known() {
    if (!FileExists(path)) return;
    try {
      values = JSONNode::Parse(ReadFile(path));
    } catch (const FormatError& error) {
      SetAside(path, error.what());
    }
  }
  ~Known() { Save(); }

  void Save() {
    if (!std::exchange(isChanged, false)) return;
    Guard("Preferences", [this] { WriteFile(path, values.ToJSONText()); });
  }
};

Task<> SaveNextFrame() {
  co_await NextFrame();
  Preferences::Save();
}

}  // namespace

const JSONNode& Preferences::Get(const std::string& key) { return RunState<Known>().values[key]; }

void Preferences::Set(const std::string& key, JSONNode value) {
  Known& known = RunState<Known>();
  if (known.values[key] == value) return;
  known.values.Set(key, std::move(value));
  if (!std::exchange(known.isChanged, true)) SaveNextFrame();
}

void Preferences::Save() { RunState<Known>().Save(); }

}  // namespace Engine
