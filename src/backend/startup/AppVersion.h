#pragma once

#include "foundation/tools/ScriptableConfigBase.h"

namespace Zelmor {

/// "2.3.1". JSONUtility reads and writes it as that text.
struct SemanticVersioning {
  int major = 0, minor = 0, release = 0;

  /// Passes over parts after the third; fails with a FormatError.
  static SemanticVersioning Parse(std::string_view text);
  /// Only of exactly three parts.
  static std::optional<SemanticVersioning> TryParse(std::string_view text);
  std::string ToString() const;

  void IncrementMajor() { *this = {major + 1}; }
  void IncrementMinor() { *this = {major, minor + 1}; }
  void IncrementRelease() { ++release; }

  auto operator<=>(const SemanticVersioning&) const = default;
};

/// The version that users see and that keeps the rooms of different versions apart.
class AppVersionConfig : public ScriptableConfigBase<AppVersionConfig> {
 public:
  SemanticVersioning bundleVersion;
  int androidBuildCode = 1, iOSBuildCode = 1;

  /// "2.3.1", and on Android and iOS with the build code: "2.3.1.45".
  static std::string GetAppVersion();
  static SemanticVersioning GetBundleVersion() { return Instance().bundleVersion; }
};

}  // namespace Zelmor
