#pragma once

#include "engine/data/DateTime.h"
#include "engine/data/JSONNode.h"
#include "literacy/curriculum/LessonStamp.h"

namespace TandrelBackend {

inline constexpr char gamesKey[] = "lesson_history_log", placeKey[] = "last_completed_lesson_activity";

/// Whether a game in a learner's progress has its time and lesson. The app reads all of a learner's games or
/// none, so one that was damaged in the back end's database would shut the child out.
inline bool IsWholeGame(const JSONNode& game) {
  return DateTime::Parse(game["timestamp"].text()) && LessonStamp::TryParse(game["lesson_stamp"].text());
}

/// Whether a learner's progress tells a place in the lessons, or that there is none yet.
inline bool HasWholePlace(const JSONNode& progress) {
  const std::string place = progress[placeKey].text();
  return place.empty() || place == LessonStamp::initial.ToString() || LessonStamp::TryParse(place);
}

}  // namespace TandrelBackend
