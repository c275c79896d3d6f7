#pragma once

#include <algorithm>

#include "engine/data/DateTime.h"
#include "engine/data/JSONNode.h"
#include "literacy/curriculum/LessonStamp.h"

namespace TandrelBackend {

inline constexpr char gamesKey[] = "lesson_history_log", placeKey[] = "last_completed_lesson_activity",
                      placeTimeKey[] = "last_completed_lesson_activity_timestamp",
                      matricesKey[] = "randomized_lesson_matrix_directory";

inline bool IsDate(const JSONNode& value) { return DateTime::Parse(value.text()).has_value(); }

/// Whether a member of a learner's progress that holds a date has none that can be read.
inline bool IsDamagedDate(const std::string& key, const JSONNode& value) {
  const bool isDate = key.ends_with("timestamp") || key == "date_started";
  return isDate && value && !IsBlank(value.text()) && !IsDate(value);
}

inline bool HasDamagedDate(const JSONNode& progress) {
  if (progress.isArray()) return std::ranges::any_of(progress.elements(), HasDamagedDate);
  return progress.isObject() && std::ranges::any_of(progress.members(), [](const auto& member) {
           return IsDamagedDate(member.first, member.second) || HasDamagedDate(member.second);
         });
}

inline bool IsWholeGame(const JSONNode& game) {
  return IsDate(game["timestamp"]) && LessonStamp::TryParse(game["lesson_stamp"].text());
}

/// Whether what was chosen for a randomized lesson, which is known by its hash, can be read.
inline bool IsWholeMatrix(const std::string& hash, const JSONNode& matrix) {
  const JSONNode::Elements& rows = matrix.elements();
  return ParseNumber<int>(hash) && std::ranges::none_of(rows, [&](const JSONNode& row) {
           return row.elements().size() > rows[0].elements().size();
         });
}

/// Whether a learner's progress tells a place in the lessons and its time, or that there is no place yet.
inline bool HasWholePlace(const JSONNode& progress) {
  const std::string place = progress[placeKey].text();
  if (place.empty()) return !progress[placeTimeKey] || progress[gamesKey].elements().empty();
  return IsDate(progress[placeTimeKey]) &&
         (place == LessonStamp::initial.ToString() || LessonStamp::TryParse(place));
}

/// Whether the app can read a learner's progress. It reads all or nothing, so one date that was damaged in
/// the back end's database would shut the child out.
inline bool IsWholeProgress(const JSONNode& progress) {
  const auto isBook = [](const auto& book) { return IsDate(book.second["last_started_timestamp"]); };
  const auto isMatrix = [](const auto& lesson) { return IsWholeMatrix(lesson.first, lesson.second); };
  try {
    return !HasDamagedDate(progress) && HasWholePlace(progress) &&
           std::ranges::all_of(progress[gamesKey].elements(), IsWholeGame) &&
           std::ranges::all_of(progress["book_session"].members(), isBook) &&
           std::ranges::all_of(progress[matricesKey].members(), isMatrix);
  } catch (const InvalidDataError&) {
    return false;
  }
}

}  // namespace TandrelBackend
