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
  /// The app need not have a scene of that name.
  std::string GetSceneName(const TandrelDatabase::LessonStep& step) const;
};

inline const AssetOf<LessonStepSceneDirectory> lessonsSceneDirectory("Lesson Step Scenes");

/// Brings the scenes of a lesson's steps in and out, one at a time, behind loading screens.
class LessonsLoader {
 public:
  using Type = TandrelDatabase::LessonStep::Type;

  Ref<LoadingScreenController> storyScreen, gameScreen;

  /// Its screen stays for the first step.
  void PreLoad(Type firstStepType, ILoadingScreenControllerLoadable& loadable, Event<> onComplete);
  /// Completes also when there is no such scene. The screen stays until it's told to hide.
  void Load(const TandrelDatabase::LessonStep& step, Event<> onComplete);
  void HideCurrentLoadingScreen();
  /// Takes the step's scene out once the next step's screen covers it.
  void Unload(Type nextLessonStepType, Event<> onComplete);
  /// Takes it out in plain sight.
  void Unload(Event<> onComplete = {});

 private:
  /// The one that is shown, or else that of the type.
  LoadingScreenController& ScreenFor(Type type);

  std::string _stepScene;  // by name, since a developer may load it anew
  Ref<LoadingScreenController> _currentLoadingScreen;
};

}  // namespace Tandrel::Lessons
