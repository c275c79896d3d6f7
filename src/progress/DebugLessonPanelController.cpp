#include "progress/DebugLessonPanelController.h"

#include "engine/data/Format.h"
#include "progress/CurriculumSources.h"
#include "progress/LessonPosition.h"

namespace Tandrel::Lessons {

using namespace LessonPosition;

/// Fills the dropdown with the numbers 1 to `count`, and returns the valid index nearest to `index`.
static int Offer(Dropdown& dropdown, int count, int index) {
  std::vector<Dropdown::Option> numbers;
  for (int number = 1; number <= count; ++number) numbers.emplace_back(ToText(number));
  dropdown.options(std::move(numbers));
  dropdown.SetWithoutNotice(index);
  return dropdown.value();
}

DebugLessonPanelController::DebugLessonPanelController()
    : levelIndexDropdown(Grow().Add<Dropdown>("Level")),
      lessonIndexDropdown(Grow().Add<Dropdown>("Lesson")),
      stepIndexDropdown(Grow().Add<Dropdown>("Step")) {}

void DebugLessonPanelController::OnEnabled() {
  Listen(levelIndexDropdown->onValueChanged, [this](int level) { Choose(level, 0, 0); });
  Listen(lessonIndexDropdown->onValueChanged, [this](int lesson) { Choose(*levelIndex, lesson, 0); });
  Listen(stepIndexDropdown->onValueChanged, [this](int step) { Choose(*levelIndex, *lessonIndex, step); });
}

void DebugLessonPanelController::Choose(int level, int lesson, int step) {
  levelIndex->value(level);
  lessonIndex->value(lesson);
  stepIndex->value(step);
  Initialize();
}

void DebugLessonPanelController::Initialize() {
  if (!curriculumContent->curriculum()) return;
  const Curriculum& curriculum = *curriculumContent->curriculum();
  const Level& level = curriculum.GetLevel(Offer(*levelIndexDropdown, curriculum.levelCount(), *levelIndex));
  const Lesson lesson = level.GetLesson(Offer(*lessonIndexDropdown, level.lessonCount(), *lessonIndex));
  const int shown = Offer(*stepIndexDropdown, lesson.stepCount(), *stepIndex);
  if (lesson.steps.empty()) return;
  const TandrelDatabase::LessonStep& step = lesson.GetLessonStep(shown);
  lessonDebugInfo->value(Format("{0} - {1}", ToText(step.type()), step.selectionString()));
}

}  // namespace Tandrel::Lessons
