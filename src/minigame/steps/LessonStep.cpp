#include "minigame/steps/LessonStep.h"

namespace Tandrel::Lessons {

void LessonStep::StartLessonStep() { lessonStepVariable->value(this); }

void LessonStep::EndLessonStep() {
  if (lessonStepVariable->value() == this) lessonStepVariable->Clear();
}

}  // namespace Tandrel::Lessons
