#pragma once

#include <span>
#include <string>
#include <string_view>
#include <variant>

#include "engine/core/Math.h"
#include "engine/data/EnumNames.h"
#include "engine/data/Text.h"

namespace Engine {

/// What fills one place of a format: a number, a text, an enumeration's value or an object that has a
/// ToString.
class FormatArgument {
 public:
  FormatArgument(std::string_view text) : _value(std::string(text)) {}
  template <class T>
  FormatArgument(const T& value) {
    if constexpr (std::convertible_to<T, std::string_view>) {
      _value = std::string(std::string_view(value));
    } else if constexpr (std::same_as<T, bool>) {
      _value = value ? "True" : "False";
    } else if constexpr (std::same_as<T, char>) {
      _value = std::string(1, value);
    } else if constexpr (std::integral<T>) {
      _value = int64_t(value);
    } else if constexpr (std::floating_point<T>) {
      _value = value;
    } else if constexpr (requires { value.ToString(); }) {
      _value = value.ToString();
    } else {
      _value = ToText(value);
    }
  }

  std::string Write(std::string_view pattern) const;

 private:
  std::variant<std::string, int64_t, float, double> _value;
};

/// Puts the arguments into the places that the format names by number: "{0}" plainly, "{0:00}" and
/// "{0:0.0}" with at least and exactly so many digits, "{0:X2}" and "{0:D2}" in hexadecimal and decimal.
/// "{{" and "}}" stand for braces.
std::string FormatWith(std::string_view format, std::span<const FormatArgument> arguments);

template <class... Arguments>
std::string Format(std::string_view format, const Arguments&... arguments) {
  const FormatArgument all[] = {FormatArgument(arguments)..., FormatArgument("")};
  return FormatWith(format, std::span(all, sizeof...(arguments)));
}

std::string ToText(Vec2 value);
std::string ToText(Vec3 value);

}  // namespace Engine
