#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Panel.h"
#include "foundation/Names.h"

namespace Tandrel {

/// A round window in the ship's wall. What is added to it is seen through the glass.
class RoundWindow : public Panel {
 public:
  explicit RoundWindow(float size, Color sky = Theme::glass.bottom);

 private:
  SceneObject& Inside() override { return _view ? *_view : object(); }

  Ref<SceneObject> _view;
};

/// A button that leads to another place: a RoundWindow with a picture, and a name below it.
class Porthole : public Button {
 public:
  Porthole(std::string name, const std::string& picture, float size, Color sky);

  Ref<RoundWindow> window;
};

}  // namespace Tandrel
