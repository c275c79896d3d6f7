#pragma once

#include "minigame/ui/tutorial/Mark.h"

namespace Engine {
class Hole;
}

namespace Tandrel {

/// Opens spotlights in a dusk of its own, and closes them. It belongs over the whole of a canvas.
class TutorialSpotlightController : public Component {
 public:
  /// Raised once for each spotlight, when it has its new size.
  using Completion = Event<TutorialSpotlightController&>;

  TutorialSpotlightController();

  Easing scaleEasing = EaseType::EaseOutCubic;
  float scaleDuration = .5f;

  Ref<Hole> Show(const Mark& place, Vec2 size, Completion onComplete = {});
  /// Opens an existing spotlight again, from size 0.
  void Reopen(const Ref<Hole>& spotlight, Vec2 size, Completion onComplete = {});
  /// Opens a spotlight at each place; only these are closed by `Hide`.
  void ShowAll(const std::vector<Mark>& places, Vec2 size, Completion onComplete = {});
  void Hide(Completion onComplete = {});
  /// Stops all resizing, and leaves the spotlights at their present size.
  void Stop();
  bool isPlaying() const;

 private:
  void StartResize(const Ref<Hole>& spotlight, Vec2 size, Completion onComplete);
  Routine Resize(Ref<Hole> spotlight, Vec2 size, Completion onComplete);

  struct Resizing {
    Ref<Hole> spotlight;
    RoutineHandle routine;
  };
  std::vector<Ref<Hole>> _spotlights;
  std::vector<Resizing> _resizings;
};

}  // namespace Tandrel
