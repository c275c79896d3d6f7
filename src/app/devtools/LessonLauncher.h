#pragma once

#include "engine/core/Component.h"
#include "foundation/Names.h"

namespace Tandrel {

/// Opens the lessons at the step that plays a chosen scene, and starts that step as the start button would.
class LessonGameScenePlayTest : public Component {
 public:
  /// A place in the curriculum; all three count from 1.
  struct LessonSequence {
    int level = 1, lesson = 1, step = 1;
  };
  struct SceneConfig {
    std::string scene;
    LessonSequence lessonSequence;
  };

  std::vector<SceneConfig> configs;

  /// Fails with an ArgumentError when no config names the scene.
  void Prewarm(const std::string& configScenePath);

 private:
  Routine Start(LessonSequence sequence);
};

}  // namespace Tandrel
