#include "literacy/catalogue/AssetKey.h"

#include "engine/data/Format.h"

namespace Zelmor {

bool AssetKey::isEmpty() const { return IsBlank(keySet) || IsBlank(keyEvent); }

std::string AssetKey::ToString() const { return Format("{0}.{1}.{2}", keySet, keyEvent, version); }

std::optional<AssetKey> AssetKey::TryParse(std::string_view text) {
  const std::vector<std::string> parts = Split(text, ".");
  const std::optional<int> version = parts.size() == 3 ? ParseNumber<int>(parts[2]) : std::nullopt;
  return version ? std::optional(AssetKey{parts[0], parts[1], *version}) : std::nullopt;
}

}  // namespace Zelmor
