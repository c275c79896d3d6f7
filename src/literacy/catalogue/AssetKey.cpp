#include "literacy/catalogue/AssetKey.h"

#include <charconv>
#include <vector>

#include "engine/core/Error.h"

namespace Zelmor {
namespace {

constexpr const char* blanks = " \t\r\n";

std::vector<std::string_view> SplitAtDots(std::string_view text) {
  std::vector<std::string_view> parts;
  for (size_t dot; (dot = text.find('.')) != text.npos; text.remove_prefix(dot + 1)) {
    parts.push_back(text.substr(0, dot));
  }
  parts.push_back(text);
  return parts;
}

std::optional<int> ReadNumber(std::string_view text) {
  text.remove_prefix(std::min(text.find_first_not_of(blanks), text.size()));
  text = text.substr(0, text.find_last_not_of(blanks) + 1);
  if (text.size() > 1 && text[0] == '+' && text[1] != '-') text.remove_prefix(1);
  int number;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  if (error != std::errc() || end != text.data() + text.size()) return {};
  return number;
}

std::optional<AssetKey> Read(const std::vector<std::string_view>& parts) {
  const std::optional<int> version = ReadNumber(parts[2]);
  if (!version) return {};
  return AssetKey{std::string(parts[0]), std::string(parts[1]), *version};
}

bool IsBlank(std::string_view text) { return text.find_first_not_of(blanks) == text.npos; }

}  // namespace

bool AssetKey::isEmpty() const { return IsBlank(keySet) || IsBlank(keyEvent); }

std::string AssetKey::ToString() const { return keySet + "." + keyEvent + "." + std::to_string(version); }

AssetKey AssetKey::Parse(std::string_view text) {
  const auto parts = SplitAtDots(text);
  const auto key = parts.size() < 3 ? std::nullopt : Read(parts);
  if (!key) throw FormatError("Incorrect Audio Key string format!");
  return *key;
}

std::optional<AssetKey> AssetKey::TryParse(std::string_view text) {
  const auto parts = SplitAtDots(text);
  return parts.size() == 3 ? Read(parts) : std::nullopt;
}

}  // namespace Zelmor
