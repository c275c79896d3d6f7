#pragma once

#include "app-frame/screens/ScreenHandler.h"
#include "lessons/flow/LessonsController.h"

namespace Tandrel::Lessons {

/// What the learner sees before and after a lesson's steps: the screen for the assessor's verdict, and the
/// way back to the ship.
class LessonDashboard : public MinigameModule {
 public:
  LessonDashboard();

  void EvaluateScreen();

 private:
  void OnEnableModule() override;
  template <class Kind>
  void AddScreen(const Ref<ScreenKey>& key, Event<> onDone = {});
  void OnFeedbackVisit();
  void Exit(std::string destination);

  Needs<LessonFlow> _flow{*this};
  Needs<LessonsController> _controller{*this};
  Ref<SceneObject> _view;
  Ref<ScreenHandler> _screens;
  std::string _destination = "ShipDashboard";
};

}  // namespace Tandrel::Lessons
