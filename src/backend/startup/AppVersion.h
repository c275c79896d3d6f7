#pragma once

#include "engine/core/Event.h"
#include "foundation/tools/ScriptableConfigBase.h"

namespace Zelmor {

/// A version such as "2.3.1". JSONUtility reads and writes it as that text.
struct SemanticVersioning {
  int major = 0, minor = 0, release = 0;
  Event<> onIncrement, onSet;

  /// Ignores parts after the third. Fails with a FormatError for a text that is no version.
  static SemanticVersioning Parse(std::string_view text);
  /// Missing unless the text has exactly three numbers.
  static std::optional<SemanticVersioning> TryParse(std::string_view text);
  std::string ToString() const;

  void IncrementMajor() { Take(major + 1, 0, 0, onIncrement); }
  void IncrementMinor() { Take(major, minor + 1, 0, onIncrement); }
  void IncrementRelease() { Take(major, minor, release + 1, onIncrement); }
  void Set(int major, int minor, int release) { Take(major, minor, release, onSet); }

  std::strong_ordering operator<=>(const SemanticVersioning& other) const;
  bool operator==(const SemanticVersioning& other) const { return *this <=> other == 0; }

 private:
  void Take(int major, int minor, int release, Event<>& told);
};

/// Counts the builds that have gone to one platform's store.
class BuildCode {
 public:
  static constexpr int startingNumber = 1;

  Event<> onValueChange;

  operator int() const { return _number; }
  std::string ToString() const { return std::to_string(_number); }

  void IncrementBuildCode() { Set(_number + 1); }
  void ResetBuildCode() { Set(startingNumber); }
  void Set(int buildCode);

 private:
  int _number = startingNumber;
};

/// The version that users see and that keeps the rooms of different versions apart.
class AppVersionConfig : public ScriptableConfigBase<AppVersionConfig> {
 public:
  SemanticVersioning bundleVersion;
  BuildCode androidBuildCode, iOSBuildCode;

  std::string Version() const { return bundleVersion.ToString(); }
  std::string AndroidVersion() const { return Version() + "." + androidBuildCode.ToString(); }
  std::string IOSVersion() const { return Version() + "." + iOSBuildCode.ToString(); }

  /// "2.3.1", and on Android and iOS with the build code: "2.3.1.45".
  static std::string GetAppVersion();
  static SemanticVersioning GetBundleVersion() { return Instance().bundleVersion; }
};

}  // namespace Zelmor
