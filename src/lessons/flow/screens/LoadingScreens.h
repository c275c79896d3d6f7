#pragma once

#include "app-frame/scenery/Stage.h"
#include "lessons/flow/LoadingScreenController.h"

namespace Tandrel::Lessons {

/// Before a game: Puffin leads a parade along the pier, and balloons swell one after the other and fly off.
class GameLoadingScreen : public LoadingScreenController {
 public:
  GameLoadingScreen();

 private:
  struct Balloon {
    Ref<SceneObject> knot, string, skin;
  };

  void AddBalloons();
  void AddParade();
  void Pose(float progress, float come, float gone) override;

  std::vector<Balloon> _balloons;
};

/// Before a story: Puffin stands before the curtain, the footlights come on, and the curtain opens.
class StoryLoadingScreen : public LoadingScreenController {
 public:
  StoryLoadingScreen();

 private:
  void Pose(float progress, float come, float gone) override;

  const Stage _stage{*this, 0};
  Ref<Image> _limelight;
  Ref<SceneObject> _announcer;
  Ref<Footlights> _footlights;
};

}  // namespace Tandrel::Lessons
