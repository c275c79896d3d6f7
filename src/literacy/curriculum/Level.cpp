/*
 * Reads levels and lessons, and decides whether a learner's results allow leaving a level early.
 * The level's type is looked up first, since it determines which class is created before the rest
 * of the record is read into it.
 */
#include "literacy/curriculum/Level.h"

#include "foundation/json/ContentRecord.h"
#include "literacy/curriculum/RandomizedLevel.h"
#include "literacy/curriculum/ScriptedLevel.h"

namespace TandrelDatabase {

const LessonStep& Lesson::GetLessonStep(int stepIndex) const {
  if (stepIndex < 0 || stepIndex >= stepCount()) throw OutOfRangeError("Lesson sequence out of bounds.");
  return steps[size_t(stepIndex)];
}

void Lesson::Describe(ContentRecord& record) {
  record("lesson_number", lessonNumber);
  record("use_delayed_lumaglyph", shouldUseDelayedLumaglyph);
  record("lesson_sequence", steps);
  record.Check(!steps.empty(), "A lesson needs a step");
}

void SecondaryCondition::Describe(ContentRecord& record) {
  record.Need("type", type, "Undefined Level Complete Condition Type");
  // Without a condition the percentage is neither read nor written.
  if (type == Type::None) return;
  record("percentage", percentage);
  // Only reading clamps, so a stored 140 becomes 100.
  if (record.isReading()) percentage = std::clamp(percentage, 0, 100);
}

void LevelCompleteCondition::Describe(ContentRecord& record) {
  record("secondary_condition", secondaryCondition);
}

// Ratings run from 0 to 1, so the percentage is scaled down first. The rating must exceed it: with
// 75, a rating of 0.75 is not enough but 0.76 is. Type None never counts as met.
bool LevelCompleteCondition::HasMetCondition(const GraduationConditionParameters& parameters) const {
  const float needed = float(secondaryCondition.percentage) / 100;
  switch (secondaryCondition.type) {
    using enum SecondaryCondition::Type;
    case DelayedLumaglyphSuccessPercentage: return parameters.bestDelayedLumaglyphRating > needed;
    case FastCorrectReadingPercentage: return parameters.bestFastCorrectReadingRating > needed;
    case LiteracyAdaptiveness: return parameters.bestLiteracyAdaptiveness > needed;
    default: return false;
  }
}

std::unique_ptr<const Level> Level::Read(const ContentNode& json) {
  // An unknown name becomes 0, which is no type because Scripted starts at 1. Neither branch then
  // creates a level, and the null pointer leads to the failure below.
  const Type type = EnumNames<Type>::Parse(json["type"].text()).value_or(Type());
  std::unique_ptr<Level> level;
  if (type == Type::Scripted) level = std::make_unique<ScriptedLevel>();
  // One class serves both types, so it has to be told which one it is.
  if (type == Type::Randomized || type == Type::Endless) level = std::make_unique<RandomizedLevel>(type);
  if (!level) json["type"].Fail("There is no such type of level");
  ContentRecord::Read(json, *level);
  return level;
}

void Level::Describe(ContentRecord& record) {
  record("type", _type);
  record("level_number", _levelNumber);
}

}  // namespace TandrelDatabase
