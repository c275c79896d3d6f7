#include "app-frame/catalogue/AssetKey.h"

#include "engine/core/Error.h"
#include "engine/data/Format.h"

namespace Zelmor {

bool AssetKey::isEmpty() const { return IsBlank(keySet) || IsBlank(keyEvent); }

std::string AssetKey::ToString() const { return Format("{0}.{1}.{2}", keySet, keyEvent, version); }

static std::optional<AssetKey> FromParts(const std::vector<std::string>& parts) {
  const std::optional<int> version = parts.size() > 2 ? ParseNumber<int>(parts[2]) : std::nullopt;
  return version ? std::optional(AssetKey{parts[0], parts[1], *version}) : std::nullopt;
}

AssetKey AssetKey::Parse(std::string_view text) {
  if (const std::optional<AssetKey> key = FromParts(Split(text, "."))) return *key;
  throw FormatError("Incorrect Audio Key string format!");
}

std::optional<AssetKey> AssetKey::TryParse(std::string_view text) {
  const std::vector<std::string> parts = Split(text, ".");
  return parts.size() == 3 ? FromParts(parts) : std::nullopt;
}

}  // namespace Zelmor
