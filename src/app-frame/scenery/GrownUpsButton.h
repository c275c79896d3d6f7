#pragma once

#include "engine/ui/Button.h"
#include "foundation/Names.h"

namespace Engine {
class ProgressBar;
}

namespace Tandrel {

/// Answers only to a finger that stays on it for some seconds. It says so in writing, and not aloud.
class GrownUpsButton : public Visual, public IPointerHandler {
 public:
  explicit GrownUpsButton(const std::string& hint);

  Event<> onHeld;

 private:
  void OnPointerDown(Pointer& pointer) override;
  void OnAppFocus(bool) override { _finger = nullptr; }
  Routine FollowFinger();

  Ref<Pointer> _finger;
  Ref<SceneObject> _hint;
  Ref<ProgressBar> _bar;
  RoutineHandle _following;
};

}  // namespace Tandrel
