#include "app-frame/scenes/LoadingOperator.h"
#include "lessons/flow/LessonAssessor.h"
#include "lessons/flow/LessonsController.h"
#include "lessons/flow/screens/LessonDashboard.h"
#include "lessons/flow/screens/LoadingScreens.h"
#include "progress/CurriculumSources.h"
#include "progress/LearnerRecord.h"
#include "progress/SessionData.h"

namespace Tandrel::Lessons {

/// Without a learner the lessons can be tried out, in a session that is nobody's. A learner's own is never
/// loaded here: that would replace progress which hasn't been saved yet.
static bool NeedsDemoSession() {
  const auto& session = lessonSessionData->session;
  return !LearnerRecord::Current() && (!session || session->curriculumVersion == 0);
}

SCENE(Lessons) {
  scene.Add<MinigameBehaviour>();
  const auto flow = scene.Add<LessonFlow>();

  const auto loading = scene.Add<LoadingOperator>();
  if (NeedsDemoSession()) loading->loadables.push_back(demoSessionDataLoader);
  loading->loadables.push_back(curriculumContent);
  flow->preload->onVisit += {loading, &LoadingOperator::LoadLoadables};
  loading->onFinished += [=] { Leave(flow->preload); };
  loading->onFailedWithMessage += [=](const std::string& message) {
    Log::Error(message);
    Leave(flow->preload);
  };

  const auto controller = scene.Add<LessonsController>();
  controller->lessonsLoader.storyScreen = scene.Add<StoryLoadingScreen>();
  controller->lessonsLoader.gameScreen = scene.Add<GameLoadingScreen>();
  scene.Add<LearnerFTUIAnalyticsTrigger>();
  scene.Add<LessonDashboard>();
}

}  // namespace Tandrel::Lessons
