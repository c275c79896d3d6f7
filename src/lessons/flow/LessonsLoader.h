#pragma once

#include "foundation/collections/CollectionAsset.h"
#include "lessons/flow/LoadingScreenController.h"
#include "literacy/curriculum/LessonStep.h"

namespace Tandrel::Lessons {

/// Finds the scene that plays a step. A game's is named after the curriculum's selection, "WordSnap"; a
/// story's and a narrated game's have "Narrative" before that. The items name exceptions, by
/// "Minigame_WordSnap".
class LessonStepSceneDirectory : public GenericDictionary<std::string, std::string> {
 public:
  /// The name of the step's scene, whether or not the app has such a scene.
  std::string GetSceneName(const TandrelDatabase::LessonStep& step) const;
};

inline const AssetOf<LessonStepSceneDirectory> lessonsSceneDirectory("Lesson Step Scenes");

/// Brings the scenes of a lesson's steps in and out, one at a time, behind loading screens.
class LessonsLoader {
 public:
  using Type = TandrelDatabase::LessonStep::Type;

  Ref<LoadingScreenController> storyScreen, gameScreen;

  /// Loads the lesson's recordings behind the first step's loading screen, which stays up for that step.
  void PreLoad(Type firstStepType, ILoadingScreenControllerLoadable& loadable, Event<> onComplete);
  /// Completes also when there is no such scene. The screen stays until it's told to hide.
  void Load(const TandrelDatabase::LessonStep& step, Event<> onComplete);
  void HideCurrentLoadingScreen();
  /// Takes the step's scene out once the next step's screen covers it.
  void Unload(Type nextLessonStepType, Event<> onComplete);
  /// Unloads the step's scene without a loading screen.
  void Unload(Event<> onComplete = {});

 private:
  /// The loading screen that is shown, or else the one for that type of step.
  LoadingScreenController& ScreenFor(Type type);

  // The scene is known by its name, since the developer tools may reload it.
  std::string _stepScene;
  Ref<LoadingScreenController> _currentLoadingScreen;
};

}  // namespace Tandrel::Lessons
