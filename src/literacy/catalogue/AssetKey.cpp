#include "literacy/catalogue/AssetKey.h"

#include "engine/core/Error.h"
#include "engine/data/Format.h"

namespace Zelmor {

namespace {

std::optional<AssetKey> Read(const std::vector<std::string>& parts) {
  const std::optional<int> version = ParseNumber<int>(parts[2]);
  return version ? std::optional(AssetKey{parts[0], parts[1], *version}) : std::nullopt;
}

}  // namespace

bool AssetKey::isEmpty() const { return IsBlank(keySet) || IsBlank(keyEvent); }

std::string AssetKey::ToString() const { return Format("{0}.{1}.{2}", keySet, keyEvent, version); }

AssetKey AssetKey::Parse(std::string_view text) {
  const auto parts = Split(text, ".");
  const auto key = parts.size() < 3 ? std::nullopt : Read(parts);
  if (!key) throw FormatError("Incorrect Audio Key string format!");
  return *key;
}

std::optional<AssetKey> AssetKey::TryParse(std::string_view text) {
  const auto parts = Split(text, ".");
  return parts.size() == 3 ? Read(parts) : std::nullopt;
}

}  // namespace Zelmor
