/*
 * Turns lesson stamps into dash-separated text and back. Both parsers split at each dash and hand
 * the parts to one helper, which yields a stamp only if the first three parts are all numbers.
 */
#include "literacy/curriculum/LessonStamp.h"

#include "engine/core/Error.h"
#include "engine/data/Format.h"

namespace TandrelDatabase {

// Sorts before every stamp counted from 0, since the defaulted comparison looks at the level
// first.
const LessonStamp LessonStamp::initial{-1, -1, -1};

std::string LessonStamp::ToString() const { return Format("{0}-{1}-{2}", level, lesson, step); }

std::string LessonStamp::ToStringOneBasedIndex() const {
  return LessonStamp{level + 1, lesson + 1, step + 1}.ToString();
}

static std::optional<LessonStamp> FromParts(const std::vector<std::string>& parts) {
  if (parts.size() < 3) return std::nullopt;
  const auto level = ParseNumber<int>(parts[0]), lesson = ParseNumber<int>(parts[1]),
             step = ParseNumber<int>(parts[2]);
  return level && lesson && step ? std::optional(LessonStamp{*level, *lesson, *step}) : std::nullopt;
}

LessonStamp LessonStamp::Parse(std::string_view text) {
  if (const std::optional<LessonStamp> stamp = FromParts(Split(text, "-"))) return *stamp;
  throw FormatError("Incorrect Lesson Stamp string format!");
}

std::optional<LessonStamp> LessonStamp::TryParse(std::string_view text) {
  const std::vector<std::string> parts = Split(text, "-");
  // The helper accepts surplus parts, so the exact count is tested here: "0-4-2-7" gives nothing,
  // while `Parse` reads it as 0-4-2.
  return parts.size() == 3 ? FromParts(parts) : std::nullopt;
}

}  // namespace TandrelDatabase
