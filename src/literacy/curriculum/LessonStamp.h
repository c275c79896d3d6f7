#pragma once

#include <compare>
#include <optional>
#include <string>
#include <string_view>

#include "foundation/Names.h"

namespace TandrelDatabase {

/// A place in the curriculum: level, lesson and step, each counted from 0.
struct LessonStamp {
  int level = 0, lesson = 0, step = 0;

  /// The place before the first step. `Parse` and `TryParse` reject its text, "-1--1--1".
  static const LessonStamp initial;

  auto operator<=>(const LessonStamp&) const = default;
  LessonStamp IncrementStep() const { return {level, lesson, step + 1}; }
  LessonStamp IncrementLesson() const { return {level, lesson + 1, 0}; }
  LessonStamp IncrementLevel() const { return {level + 1, 0, 0}; }

  /// The stored form, such as "0-4-2".
  std::string ToString() const;
  /// The form for display, counted from 1: "1-5-3".
  std::string ToStringOneBasedIndex() const;
  /// Ignores parts after the third, and throws a FormatError when the text is no stamp.
  static LessonStamp Parse(std::string_view text);
  /// Nothing unless the text is exactly three numbers.
  static std::optional<LessonStamp> TryParse(std::string_view text);
};

}  // namespace TandrelDatabase
