#pragma once

#include <compare>
#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "foundation/Names.h"

namespace Zelmor {

/// How far a learner has come in the curriculum; written "3-12".
struct ProgressNumber {
  uint32_t level = 0, lesson = 0;

  auto operator<=>(const ProgressNumber&) const = default;
  std::string ToString() const;

  /// Reads "3-12" and ignores further pieces, as in "3-12-7"; fails with a FormatError.
  static ProgressNumber Parse(std::string_view text);
  /// Returns nothing unless the text is exactly two numbers.
  static std::optional<ProgressNumber> TryParse(std::string_view text);
};

}  // namespace Zelmor

template <>
struct std::hash<Zelmor::ProgressNumber> {
  size_t operator()(Zelmor::ProgressNumber number) const {
    return size_t(number.level) << 32 | number.lesson;
  }
};
