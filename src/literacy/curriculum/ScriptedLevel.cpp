#include "literacy/curriculum/ScriptedLevel.h"

namespace TandrelDatabase {

namespace {

Lesson ReadLesson(const ContentNode& json) {
  return {.lessonNumber = json["lesson_number"].integer(),
          .shouldUseDelayedLumaglyph = json["use_delayed_lumaglyph"].boolean(),
          .steps = json.Need("lesson_sequence").list(&LessonStep::Read)};
}

}  // namespace

ScriptedLevel::ScriptedLevel(const ContentNode& json)
    : Level(json),
      _lessons(json.Need("lessons").list(&ReadLesson)),
      _requiredLessonsEndIndex(json["required_lessons_end_index"].integer(0)),
      _levelCompleteCondition(json["level_complete_condition"]) {
  if (_lessons.empty()) json.Fail("A level needs a lesson");
  const ContentNode catalog = json["minigame_content_catalog"];
  for (const char* key :
       {"game_words_literacy_content", "lumaglyph_characters_literacy_content", "letters_literacy_content"}) {
    LiteracyContent content = ReadLiteracyContent(catalog[key]);
    _minigameContentCatalog[content.index()] = std::move(content);
  }
}

Lesson ScriptedLevel::GetLesson(int lessonIndex) const {
  if (lessonIndex < 0 || lessonIndex >= lessonCount()) throw OutOfRangeError("Lesson index out of range!");
  Lesson lesson = _lessons[size_t(lessonIndex)];
  if (lessonIndex <= _requiredLessonsEndIndex) return lesson;

  lesson.shouldUseDelayedLumaglyph = true;
  for (LessonStep& step : lesson.steps) {
    if (auto* minigame = step.As<MinigameLessonStep>()) {
      const LiteracyContentType type = GetLiteracyContentType(minigame->minigameSelection);
      minigame->literacyContent = _minigameContentCatalog.at(size_t(type));
    }
  }
  return lesson;
}

int ScriptedLevel::GetStepCountForLesson(int lessonIndex) const { return GetLesson(lessonIndex).stepCount(); }

bool ScriptedLevel::HasFinishedRequiredLessons(int lessonIndex) const {
  return lessonIndex >= _requiredLessonsEndIndex;
}

bool ScriptedLevel::HasFinishedAllLessons(int lessonIndex) const { return lessonIndex >= lessonCount() - 1; }

bool ScriptedLevel::HasMetGraduationConditions(const GraduationConditionParameters& parameters) const {
  return _levelCompleteCondition.HasMetCondition(parameters);
}

}  // namespace TandrelDatabase
