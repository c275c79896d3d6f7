#include "app/devtools/LessonLauncher.h"

#include "app-frame/scenery/Sea.h"
#include "app-frame/scenery/Ways.h"
#include "engine/core/App.h"
#include "engine/ui/ScrollView.h"
#include "lessons/flow/LessonFlow.h"
#include "lessons/flow/LessonsLoader.h"
#include "progress/CurriculumSources.h"
#include "progress/LessonPosition.h"

namespace Tandrel {

void LessonGameScenePlayTest::Prewarm(const std::string& configScenePath) {
  const auto config = std::ranges::find(configs, configScenePath, &SceneConfig::scene);
  if (config == configs.end())
    throw ArgumentError("[LessonGameScenePlayTest] Can't find config of scene path: " + configScenePath);
  KeepAcrossScenes(object());
  StartRoutine(Start(config->lessonSequence));
}

Routine LessonGameScenePlayTest::Start(LessonSequence sequence) {
  const SceneOperationHandle loading = App::Current().scenes.Load("Lessons");
  while (!loading->isDone) co_await NextFrame();
  const auto flow = FindAny<Lessons::LessonFlow>();
  while (flow && !flow->dashboardScreen->isCurrent()) co_await NextFrame();
  if (flow) {
    LessonPosition::isTriedOut->value(true);
    LessonPosition::levelIndex->SetValueWithNotification(std::max(sequence.level - 1, 0));
    LessonPosition::lessonIndex->SetValueWithNotification(std::max(sequence.lesson - 1, 0));
    LessonPosition::stepIndex->SetValueWithNotification(std::max(sequence.step - 1, 0));
    co_await Seconds(1);
  }
  if (flow) Lessons::Leave(flow->dashboardScreen);
  object().Destroy();
}

/// A button for each scene that the curriculum plays, which leads to the first step with that scene.
static Routine OfferScenes(Ref<LessonGameScenePlayTest> launcher, Ref<Grid> buttons) {
  co_await curriculumContent->LoadAsync();
  const auto offer = [&](const std::string& scene, LessonGameScenePlayTest::LessonSequence sequence) {
    using Config = LessonGameScenePlayTest::SceneConfig;
    if (!SceneEntry::Find(scene) || std::ranges::count(launcher->configs, scene, &Config::scene)) return;
    launcher->configs.push_back({scene, sequence});
    buttons->Add<Button>(scene, Theme::otherCompact)->onClicked +=
        {launcher, [=] { launcher->Prewarm(scene); }};
  };
  if (!curriculumContent->curriculum()) co_return;
  const Curriculum& curriculum = *curriculumContent->curriculum();
  for (int level = 0; level < curriculum.levelCount(); ++level) {
    for (int index = 0; index < curriculum.GetLevel(level).lessonCount(); ++index) {
      const Lesson lesson = curriculum.GetLesson(level, index);
      for (int step = 0; step < lesson.stepCount(); ++step)
        offer(Lessons::lessonsSceneDirectory->GetSceneName(lesson.GetLessonStep(step)),
              {level + 1, index + 1, step + 1});
    }
  }
}

SCENE(LessonPlayTest) {
  Scenery::OpenSea(*scene.Add<Canvas>(Layer::Backdrop), 0);
  const auto buttons =
      scene.Add<Screen>()->At(Right).Size(1680, 1000).Add<ScrollView>()->Add<Grid>(3, Theme::tightGap);
  const auto launcher = scene.Add<LessonGameScenePlayTest>();
  buttons->After(0, [=] { buttons->StartRoutine(OfferScenes(launcher, buttons)); });
  AddWayBack(scene, "ShipDashboard");
}

}  // namespace Tandrel
