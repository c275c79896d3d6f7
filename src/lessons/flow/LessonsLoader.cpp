#include "lessons/flow/LessonsLoader.h"

#include "engine/core/App.h"

namespace Tandrel::Lessons {

std::string LessonStepSceneDirectory::GetSceneName(const TandrelDatabase::LessonStep& step) const {
  using Type = TandrelDatabase::LessonStep::Type;
  const std::string selection = step.selectionString();
  if (const std::string* name = items.Find(ToText(step.type()) + "_" + selection)) return *name;
  const bool isNarrated = step.type() == Type::Narrative || step.type() == Type::NarrativeMinigame;
  return isNarrated ? "Narrative" + selection : selection;
}

LoadingScreenController& LessonsLoader::ScreenFor(Type type) {
  if (!_currentLoadingScreen) _currentLoadingScreen = type == Type::Narrative ? storyScreen : gameScreen;
  return *_currentLoadingScreen;
}

void LessonsLoader::PreLoad(Type firstStepType, ILoadingScreenControllerLoadable& loadable,
                            Event<> onComplete) {
  ScreenFor(firstStepType).StartLoading(loadable, std::move(onComplete));
}

void LessonsLoader::Load(const TandrelDatabase::LessonStep& step, Event<> onComplete) {
  const std::string name = lessonsSceneDirectory->GetSceneName(step);
  if (!SceneEntry::Find(name)) return onComplete();
  _stepScene = name;
  ScreenFor(step.type()).StartLoading(App::Current().scenes.LoadBeside(name, true), std::move(onComplete));
}

void LessonsLoader::HideCurrentLoadingScreen() {
  if (const auto screen = std::exchange(_currentLoadingScreen, nullptr)) screen->Hide();
}

void LessonsLoader::Unload(Type nextLessonStepType, Event<> onComplete) {
  ScreenFor(nextLessonStepType).Show([=, this] { Unload(onComplete); });
}

void LessonsLoader::Unload(Event<> onComplete) {
  const Ref<Scene> step = App::Current().scenes.Find(std::exchange(_stepScene, ""));
  if (!step) return onComplete();
  App::Current().scenes.Unload(step)->onCompleted += std::move(onComplete);
}

}  // namespace Tandrel::Lessons
