#include "literacy/curriculum/Level.h"

#include "literacy/curriculum/RandomizedLevel.h"
#include "literacy/curriculum/ScriptedLevel.h"

namespace TandrelDatabase {

const LessonStep& Lesson::GetLessonStep(int stepIndex) const {
  if (stepIndex < 0 || stepIndex >= stepCount()) throw OutOfRangeError("Lesson sequence out of bounds.");
  return steps[size_t(stepIndex)];
}

LevelCompleteCondition::LevelCompleteCondition(const ContentNode& json) {
  const ContentNode condition = json["secondary_condition"];
  type = condition["type"].value<Type>("Undefined Level Complete Condition Type");
  percentage = condition["percentage"].integer(0, 100);
}

bool LevelCompleteCondition::HasMetCondition(const GraduationConditionParameters& parameters) const {
  const float needed = float(percentage) / 100;
  switch (type) {
    case Type::DelayedLumaglyphSuccessPercentage: return parameters.bestDelayedLumaglyphRating > needed;
    case Type::FastCorrectReadingPercentage: return parameters.bestFastCorrectReadingRating > needed;
    case Type::LiteracyAdaptiveness: return parameters.bestLiteracyAdaptiveness > needed;
    default: return false;
  }
}

std::unique_ptr<const Level> Level::Read(const ContentNode& json) {
  switch (json["type"].value<Type>("No such level type:")) {
    case Type::Scripted: return std::make_unique<ScriptedLevel>(json);
    case Type::Randomized: return std::make_unique<RandomizedLevel>(json, false);
    default: return std::make_unique<RandomizedLevel>(json, true);
  }
}

}  // namespace TandrelDatabase
