#pragma once

namespace Engine {

/// What the build says about the app.
struct AppInfo {
  static const char* const name;
  static const char* const company;
  static const char* const packageId;
  static const char* const version;
};

}  // namespace Engine
