#pragma once

#include "engine/data/JSONNode.h"

namespace Engine {

/// Small choices that the app remembers on this device. Changes are written together, a frame later.
struct Preferences {
  /// A key that isn't set gives a missing value, which reads as 0 and "".
  static const JSONNode& Get(const std::string& key);
  static void Set(const std::string& key, JSONNode value);
  static bool Has(const std::string& key) { return !Get(key).isMissing(); }
  static void Delete(const std::string& key) { Set(key, {}); }
  /// Writes the changes at once, for an app that is paused: no frame may follow.
  static void Save();
};

}  // namespace Engine
