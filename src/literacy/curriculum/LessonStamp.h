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

  /// Before the first step; its text doesn't read back.
  static const LessonStamp initial;

  auto operator<=>(const LessonStamp&) const = default;
  LessonStamp IncrementStep() const { return {level, lesson, step + 1}; }
  LessonStamp IncrementLesson() const { return {level, lesson + 1, 0}; }
  LessonStamp IncrementLevel() const { return {level + 1, 0, 0}; }

  /// "0-4-2"
  std::string ToString() const;
  /// "1-5-3", for people.
  std::string ToStringOneBasedIndex() const;
  /// Passes over what follows the step; fails with a FormatError.
  static LessonStamp Parse(std::string_view text);
  /// Nothing when the text holds more or less than a stamp.
  static std::optional<LessonStamp> TryParse(std::string_view text);
};

}  // namespace TandrelDatabase
