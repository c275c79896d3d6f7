#include "backend/startup/AppVersion.h"

#include "engine/core/Error.h"
#include "engine/data/Format.h"
#include "engine/device/AppInfo.h"
#include "engine/device/Device.h"

namespace Zelmor {

static const ConfigOf<AppVersionConfig> config([](AppVersionConfig& config) {
  config.bundleVersion = SemanticVersioning::Parse(AppInfo::version);
});

SemanticVersioning SemanticVersioning::Parse(std::string_view text) {
  std::vector<std::string> parts = Split(text, ".");
  parts.resize(3);
  if (const auto version = TryParse(Join(parts, "."))) return *version;
  throw FormatError(Format("Not a version: \"{0}\"", text));
}

std::optional<SemanticVersioning> SemanticVersioning::TryParse(std::string_view text) {
  const std::vector<std::string> parts = Split(text, ".");
  if (parts.size() != 3) return std::nullopt;
  const auto major = ParseNumber<int>(parts[0]), minor = ParseNumber<int>(parts[1]),
             release = ParseNumber<int>(parts[2]);
  if (!major || !minor || !release) return std::nullopt;
  return SemanticVersioning{*major, *minor, *release};
}

std::string SemanticVersioning::ToString() const { return Format("{0}.{1}.{2}", major, minor, release); }

std::strong_ordering SemanticVersioning::operator<=>(const SemanticVersioning& other) const {
  return std::tie(major, minor, release) <=> std::tie(other.major, other.minor, other.release);
}

void SemanticVersioning::Take(int major, int minor, int release, Event<>& told) {
  this->major = major;
  this->minor = minor;
  this->release = release;
  told();
}

void BuildCode::Set(int buildCode) {
  _number = buildCode;
  onValueChange();
}

std::string AppVersionConfig::GetAppVersion() {
  switch (Device::platform()) {
    case Platform::Android: return Instance().AndroidVersion();
    case Platform::IOS: return Instance().IOSVersion();
    case Platform::Desktop: return Instance().Version();
  }
}

}  // namespace Zelmor
