#pragma once

#include "engine/core/Scene.h"
#include "foundation/Names.h"

namespace Tandrel {

/// The actions of the developer tools window. Each does nothing unless the game or lesson that it acts on is
/// open.
class DeveloperTools : public Component {
 public:
  // Both toggles also apply to the games that follow, and count as on while a lesson is tried out. Turning
  // one off doesn't undo its effect on the open game.
  void isSkipOnBoarding(bool value);
  /// A game that begins with the complexities unlocked reports no result to the learner's progress.
  void isUnlockComplexities(bool value);

  static void NextLessonFlow();
  static void NextGameFlow();
  static void ForceOnboarding();
  static void SetLessonTime();
  static void SkipLessonStep();
  /// Ends the running step, and the lesson with it.
  static void ForceFinishLesson();
  static void SetGameTime();
  static void SetGamingAdaptiveness(float value);
  static void ReloadActiveScene();
  static void SkipProgressCheckerSection();

 private:
  void OnEnabled() override;
  void OnDisabled() override;
  void Follow(Ref<Scene> scene);
  void ApplyToggles();

  bool _isSkipOnBoarding = false, _isUnlockComplexities = false;
};

}  // namespace Tandrel
