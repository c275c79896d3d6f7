#include "literacy/curriculum/ScriptedLevel.h"

#include "foundation/json/ContentRecord.h"

namespace TandrelDatabase {

const LiteracyContent& MinigameContentCatalog::GetContent(MinigameSelection minigame) const {
  return contents[size_t(GetLiteracyContentType(minigame))];
}

void MinigameContentCatalog::Describe(ContentRecord& record) {
  const std::pair<const char*, LiteracyContentType> types[] = {
      {"game_words_literacy_content", LiteracyContentType::GameWords},
      {"lumaglyph_characters_literacy_content", LiteracyContentType::LumaglyphCharacters},
      {"letters_literacy_content", LiteracyContentType::Letters}};
  for (const auto& [key, type] : types) {
    LiteracyContent& content = contents[size_t(type)];
    record(key, content);
    if (record.isReading() && content.type() != type) content = {};
  }
}

void ScriptedLevel::Describe(ContentRecord& record) {
  Level::Describe(record);
  record("lessons", _lessons);
  record("required_lessons_end_index", _requiredLessonsEndIndex);
  record("level_complete_condition", _levelCompleteCondition);
  record("minigame_content_catalog", _minigameContentCatalog);
  record.Check(!_lessons.empty(), "A level needs a lesson");
  record.Check(_requiredLessonsEndIndex < lessonCount(), "The last required lesson isn't there");
}

const Lesson& ScriptedLevel::FindLesson(int lessonIndex) const {
  if (lessonIndex >= 0 && lessonIndex < lessonCount()) return _lessons[size_t(lessonIndex)];
  throw OutOfRangeError("Lesson index out of range!");
}

Lesson ScriptedLevel::GetLesson(int lessonIndex) const {
  Lesson lesson = FindLesson(lessonIndex);
  if (lessonIndex <= _requiredLessonsEndIndex) return lesson;

  lesson.shouldUseDelayedLumaglyph = true;
  for (LessonStep& step : lesson.steps) {
    if (auto* minigame = step.As<MinigameLessonStep>()) {
      minigame->literacyContent = _minigameContentCatalog.GetContent(minigame->minigameSelection);
    }
  }
  return lesson;
}

bool ScriptedLevel::HasFinishedRequiredLessons(int lessonIndex) const {
  return lessonIndex >= _requiredLessonsEndIndex;
}

bool ScriptedLevel::HasFinishedAllLessons(int lessonIndex) const { return lessonIndex >= lessonCount() - 1; }

bool ScriptedLevel::HasMetGraduationConditions(const GraduationConditionParameters& parameters) const {
  return _levelCompleteCondition.HasMetCondition(parameters);
}

}  // namespace TandrelDatabase
