#pragma once

#include "engine/core/Scene.h"
#include "foundation/Names.h"

namespace Tandrel {

/// What the developer tools do to the game and the lesson that are open. Without one, they do nothing.
class DeveloperTools : public Component {
 public:
  // Both also hold for the games that follow. Turning one off takes nothing back.
  void isSkipOnBoarding(bool value);
  /// A game that begins with this on reports no result.
  void isUnlockComplexities(bool value);

  static void NextLessonFlow();
  static void NextGameFlow();
  static void ForceOnboarding();
  static void SetLessonTime();
  static void SkipLessonStep();
  /// Ends the step under way, as the lesson's last.
  static void ForceFinishLesson();
  static void SetGameTime();
  static void SetGamingAdaptiveness(float value);
  static void ReloadActiveScene();
  static void SkipProgressCheckerSection();

 private:
  void OnEnabled() override;
  void Follow(Ref<Scene> scene);
  void ApplyToggles();

  bool _isSkipOnBoarding = false, _isUnlockComplexities = false;
};

}  // namespace Tandrel
