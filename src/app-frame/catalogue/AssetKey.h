#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "foundation/Names.h"

namespace Zelmor {

/// Names one recording or picture by its set, its name within the set (`keyEvent`) and its version. Content
/// files and addresses hold it as text, "words.cat.1".
struct AssetKey {
  std::string keySet, keyEvent;
  int version = 0;

  bool operator==(const AssetKey&) const = default;
  bool isEmpty() const;
  std::string ToString() const;

  /// Ignores what follows the version; fails with a FormatError.
  static AssetKey Parse(std::string_view text);
  /// Returns nothing unless the text is exactly a key.
  static std::optional<AssetKey> TryParse(std::string_view text);
};

}  // namespace Zelmor

template <>
struct std::hash<Zelmor::AssetKey> {
  size_t operator()(const Zelmor::AssetKey& key) const { return std::hash<std::string>()(key.ToString()); }
};
