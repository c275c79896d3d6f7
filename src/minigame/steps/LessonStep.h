#pragma once

#include "foundation/variables/GenericVariable.h"
#include "minigame/framework/MinigameModule.h"

namespace TandrelDatabase {
class LessonStep;
}

namespace Tandrel::Lessons {

/// The module by which a scene takes part in a lesson: it announces itself, is told what to play with, and
/// says when it is done. This base class takes no content from the curriculum.
class LessonStep : public MinigameModule {
 public:
  /// Called at the end of the scene's first frame, and only in a lesson.
  virtual void SetLessonStepData(const TandrelDatabase::LessonStep&) {}
  virtual void StartLessonStep();
  /// Lets the lesson go on. Does nothing unless this is the running step, so a step ends once.
  virtual void EndLessonStep();

 protected:
  void OnEnableModule() override { StartLessonStep(); }
};

/// The step of a game that is played for fun alone.
using NonLiteracyMinigameLessonStep = LessonStep;

/// Holds the running step, and nothing between steps.
class LessonStepVariable : public GenericVariable<Ref<LessonStep>> {
 public:
  void Clear() { value(nullptr); }
};

inline const AssetOf<LessonStepVariable> lessonStepVariable("Lesson Step");

}  // namespace Tandrel::Lessons
