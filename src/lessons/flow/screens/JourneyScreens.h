#pragma once

#include "app-frame/juice/JuiceUIScreen.h"
#include "engine/data/TimeSpan.h"

namespace Engine {
class Image;
class TintGroup;
}  // namespace Engine
namespace Tandrel {
class CooldownUI;
class Ship;
}  // namespace Tandrel

namespace Tandrel::Lessons {

/// A screen of the lesson dashboard. It is built as it is shown, from where the learner stands then.
class JourneyScreen : public JuiceUIScreen {
 public:
  static constexpr float horizon = 150;

  Event<> onDone;  ///< Raised when the screen has played out, or its button was pressed.

 protected:
  JourneyScreen();

  virtual void Build(Component& sheet) = 0;
  /// Builds the screen's content anew.
  void OnDoShow() override;
  /// Has Puffin say a line.
  void Say(const std::string& audioKey);

  Ref<Ship> ship;

 private:
  Ref<Component> _sheet;
};

/// Buoys lead to the island, one for each lesson of the level. The ship sails to the next one when it's
/// pressed.
class LessonStartScreen : public JourneyScreen {
  void Build(Component& sheet) override;
  void AddHeader(Component& sheet);
  void GoBack();
  void SetSail();

  bool _isRepeating = false;
};

/// The lesson's buoy earns its star.
class LessonFeedbackScreen : public JourneyScreen {
  void Build(Component& sheet) override;
};

/// The ship rests until the next lesson; then the sun rises.
class LessonCooldownScreen : public JourneyScreen {
 public:
  /// Frees the lesson at once, and shows the last seconds of the wait.
  void FastForward();

 private:
  void Build(Component& sheet) override;
  void AddMoon(Component& sheet);
  void AddSleepers(Component& sheet);
  void LightFriendsRoom();
  void LightStars(TimeSpan left);
  void Dawn();

  Ref<CooldownUI> _cooldownUI;
  Ref<SceneObject> _sun;
  std::vector<Ref<Image>> _stars;
  std::vector<Ref<CanvasGroup>> _ofTheNight;
  std::vector<Ref<TintGroup>> _inTheDark;
};

/// The ship has reached the last island.
class CurriculumEndScreen : public JourneyScreen {
  void Build(Component& sheet) override;
};

/// No lesson could be found or played: Puffin asks for a grown-up, who reads why.
class LessonErrorScreen : public JourneyScreen {
  void Build(Component& sheet) override;
};

}  // namespace Tandrel::Lessons
