#include "minigame/ui/tutorial/TutorialHandController.h"

#include "engine/drawing/Sprite.h"
#include "minigame/ui/tutorial/Over.h"

namespace Tandrel {

TutorialHandController::TutorialHandController() {
  const Ref<Sprite> hand = Add<Sprite>("tutorial-hand", 2.8f, Vec2{.5f, .93f});
  hand->order = 1001;
  hand->takesTouch = false;
}

void TutorialHandController::Drag(std::vector<Vec3> targetPositions, bool shouldLoop) {
  Drag(std::move(targetPositions), movementDuration, shouldLoop);
}

void TutorialHandController::Drag(std::vector<Vec3> targetPositions, float totalDuration, bool shouldLoop) {
  Stop();
  _routine = StartRoutine(Glide(std::move(targetPositions), totalDuration, shouldLoop));
}

void TutorialHandController::Stop() { StopRoutine(_routine); }

Routine TutorialHandController::Glide(std::vector<Vec3> way, float seconds, bool shouldLoop) {
  float length = 0;
  for (size_t i = 1; i < way.size(); ++i) length += Length(way[i] - way[i - 1]);
  do {
    for (size_t i = 1; i < way.size(); ++i) {
      const Vec3 from = way[i - 1], to = way[i];
      co_await Over(length > 0 ? seconds * Length(to - from) / length : 0, [=, this](float share) {
        object().position(Blend(from, to, movementEasing.EaseNormal(share)));
      });
      object().position(to);
    }
    co_await Seconds(pauseBetweenLoopDuration);
  } while (shouldLoop);
}

}  // namespace Tandrel
