#pragma once

#include "engine/ui/Button.h"
#include "foundation/Names.h"

namespace Tandrel {

/// A round window in the ship's wall with a name below it: the way to somewhere else.
class Porthole : public Button {
 public:
  Porthole(std::string name, const std::string& picture, float size, Color sky);

  Ref<SceneObject> view;  ///< What is seen through the glass; add more here.
  Ref<Panel> rim;
};

}  // namespace Tandrel
