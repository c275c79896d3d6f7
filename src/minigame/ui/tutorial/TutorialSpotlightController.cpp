#include "minigame/ui/tutorial/TutorialSpotlightController.h"

#include "minigame/ui/tutorial/MinigameSpotlightUI.h"
#include "minigame/ui/tutorial/Over.h"

namespace Tandrel {

TutorialSpotlightController::TutorialSpotlightController() { Attach<Dusk>(); }

Ref<Hole> TutorialSpotlightController::Show(const Mark& place, Vec2 size, Completion onComplete) {
  const Ref<Hole> spotlight = At(Centre, place.place().value_or(Vec2())).Add<Hole>();
  Reopen(spotlight, size, std::move(onComplete));
  return spotlight;
}

void TutorialSpotlightController::Reopen(const Ref<Hole>& spotlight, Vec2 size, Completion onComplete) {
  spotlight->size = {};
  StartResize(spotlight, size, std::move(onComplete));
}

void TutorialSpotlightController::ShowAll(const std::vector<Mark>& places, Vec2 size, Completion onComplete) {
  _spotlights.clear();
  for (const Mark& place : places) _spotlights.push_back(Show(place, size, onComplete));
}

void TutorialSpotlightController::Hide(Completion onComplete) {
  for (const Ref<Hole>& spotlight : std::vector(_spotlights)) StartResize(spotlight, {}, onComplete);
}

void TutorialSpotlightController::Stop() {
  for (const Resizing& resizing : std::exchange(_resizings, {})) resizing.routine->Stop();
}

bool TutorialSpotlightController::isPlaying() const {
  return std::ranges::any_of(_resizings, [](const Resizing& each) { return each.routine->isRunning(); });
}

void TutorialSpotlightController::StartResize(const Ref<Hole>& spotlight, Vec2 size, Completion onComplete) {
  for (const Resizing& resizing : _resizings) {
    if (resizing.spotlight == spotlight) resizing.routine->Stop();
  }
  std::erase_if(_resizings, [](const Resizing& each) { return !each.routine->isRunning(); });
  _resizings.push_back({spotlight, StartRoutine(Resize(spotlight, size, std::move(onComplete)))});
}

Routine TutorialSpotlightController::Resize(Ref<Hole> spotlight, Vec2 size, Completion onComplete) {
  const Vec2 from = spotlight->size;
  co_await Over(scaleDuration, [=, this](float share) {
    spotlight->size = Blend(from, size, scaleEasing.EaseNormal(share));
  });
  spotlight->size = size;
  std::erase_if(_resizings, [&](const Resizing& each) { return each.spotlight == spotlight; });
  onComplete(*this);
}

}  // namespace Tandrel
