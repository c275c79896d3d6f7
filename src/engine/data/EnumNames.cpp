/*
 * Turns the source text of an enumerator list into a table at run time, then looks up names by
 * number and numbers by name in it. Lookups go through the entries in order, so the first of
 * several entries with the same number gives the name.
 */
#include "engine/data/EnumNames.h"

#include <algorithm>

#include "engine/core/Error.h"
#include "engine/data/Text.h"

namespace Engine {

EnumTable::EnumTable(std::string_view declaration) {
  int next = 0;
  for (const std::string& piece : Split(declaration, ",")) {
    if (IsBlank(piece)) continue;  // after a trailing comma
    const std::vector<std::string> sides = Split(piece, "=");
    if (sides.size() > 1) {
      const std::optional<int> number = ParseNumber<int>(sides[1]);
      if (!number) throw ArgumentError("Not a plain number: " + piece, "declaration");
      // "Left, Right, Both = 9" gives 0, 1 and 9, and a name after that would get 10.
      next = *number;
    }
    _entries.push_back({std::string(Trim(sides[0])), next++});
  }
}

std::string EnumTable::NameOf(int number) const {
  const auto found = std::ranges::find(_entries, number, &Entry::number);
  return found == _entries.end() ? ToText(number) : found->name;
}

std::optional<int> EnumTable::Parse(std::string_view text) const {
  // Digits are taken first and need no entry in the table.
  if (const std::optional<int> number = ParseNumber<int>(text)) return number;
  int number = 0;
  for (const std::string& piece : Split(text, ",")) {
    const auto found = std::ranges::find(_entries, Trim(piece), &Entry::name);
    if (found == _entries.end()) return std::nullopt;
    // With the numbers above, "Right, Both" gives 1 | 9 = 9. One unknown name makes the whole text
    // fail.
    number |= found->number;
  }
  return number;
}

}  // namespace Engine
