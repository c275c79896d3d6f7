#pragma once

#include "app-frame/flow/Node.h"
#include "minigame/framework/MinigameModule.h"

namespace Tandrel::Lessons {

/// The way through one lesson and the names of its stages.
class LessonFlow : public MinigameModule {
 public:
  LessonFlow();

  Ref<Node> initialize, entry, preload, postLoad, dashboardScreen, lessonStart;
  Ref<Node> lessonStepSetup, lessonStepStart, lessonStepEnd;  ///< These three repeat while steps are left.
  Ref<Node> lessonEnd, feedbackScreen, exit;
};

/// Moves the flow on from the node if that is where it stands, so a notice that comes late does no harm.
void Leave(const Ref<Node>& node);

}  // namespace Tandrel::Lessons
