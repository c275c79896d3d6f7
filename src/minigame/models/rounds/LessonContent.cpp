#include "minigame/models/rounds/LessonContent.h"

#include "engine/core/Scene.h"
#include "minigame/steps/MinigameLessonStep.h"

namespace Tandrel {

LiteracyContent LiteracyContentOf(const Scene& scene) {
  const auto step = MinigameBehaviour::Get(scene.handle())->GetModel<Lessons::MinigameLessonStep>();
  return step ? step->minigameLessonStepData().literacyContent : LiteracyContent();
}

}  // namespace Tandrel
