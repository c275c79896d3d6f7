#include "minigame/ui/tutorial/TutorialPointerController.h"

#include "engine/ui/Image.h"
#include "minigame/ui/tutorial/MinigameHandUI.h"
#include "minigame/ui/tutorial/Over.h"

namespace Tandrel {

void TutorialPointerController::Point(const std::vector<Mark>& targets, bool shouldLoop) {
  Stop();
  for (const Mark& target : targets) {
    const std::optional<Vec2> place = target.place();
    if (!place) continue;
    _pointings.push_back(
        {spawnPointer ? spawnPointer(object()) : AddHandImage(At(Centre))->object(), *place});
  }
  _routine = StartRoutine(Bob(shouldLoop));
}

void TutorialPointerController::Stop() {
  StopRoutine(_routine);
  for (const auto& [pointer, target] : std::exchange(_pointings, {})) {
    onDespawnPointer(pointer);
    if (pointer && !spawnPointer) pointer->Destroy();
  }
}

Routine TutorialPointerController::Bob(bool shouldLoop) {
  do {
    co_await Over(pointingDuration, [this](float share) { Place(pointEasing.EaseNormal(share)); });
    co_await Over(pointingDuration, [this](float share) { Place(pointEasing.EaseNormal(1 - share)); });
    Place(0);
    co_await Seconds(pauseBetweenLoopDuration);
  } while (shouldLoop);
  Stop();
}

void TutorialPointerController::Place(float wayIn) {
  for (const auto& [pointer, target] : _pointings) {
    if (pointer) pointer->anchoredPosition(Blend(target + pointingOffset, target, wayIn));
  }
}

}  // namespace Tandrel
