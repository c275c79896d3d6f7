#pragma once

#include "engine/core/Error.h"
#include "engine/data/EnumNames.h"
#include "engine/data/Text.h"
#include "foundation/Names.h"

namespace Zelmor {

template <NamedEnum T>
T ParseEnum(std::string_view text, T otherwise) {
  return EnumNames<T>::Parse(text).value_or(otherwise);
}

/// The value whose name the text is, whatever its letter case.
template <NamedEnum T>
std::optional<T> ParseEnumCaseInsensitive(std::string_view text) {
  for (const T value : EnumNames<T>::All()) {
    if (ToLower(ToText(value)) == ToLower(text)) return value;
  }
  return std::nullopt;
}

/// Parses a comma-separated list of names; an unknown name fails with an ArgumentError.
template <NamedEnum T>
std::vector<T> ToEnumList(std::string_view text) {
  std::vector<T> list;
  for (const std::string& name : Split(text, ",")) {
    const std::optional<T> value = EnumNames<T>::Parse(name);
    if (!value) throw ArgumentError("No such value: \"" + name + "\"", "text");
    list.push_back(*value);
  }
  return list;
}

template <NamedEnum T>
std::string ToString(const std::vector<T>& list) {
  std::vector<std::string> names;
  for (const T value : list) names.push_back(ToText(value));
  return Join(names, ",");
}

}  // namespace Zelmor
