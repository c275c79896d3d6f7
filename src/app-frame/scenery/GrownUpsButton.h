#pragma once

#include "engine/ui/Button.h"
#include "foundation/Names.h"

namespace Engine {
class ProgressBar;
}

namespace Tandrel {

/// A button for adults, which must be held for some seconds. Its hint is written and not spoken, so that a
/// child who can't read doesn't get past it.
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
