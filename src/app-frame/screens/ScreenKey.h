#pragma once

#include "app-frame/SceneName.h"
#include "engine/core/Event.h"

namespace Zelmor {

class ScreenHandler;

/// Names a screen for everybody who shows or hides it; the handler that has the screen answers. While there
/// is none, nothing happens.
class ScreenKey : public SceneName<ScreenHandler> {
 public:
  void ShowScreen(Event<> onComplete = {});
  void HideScreen(Event<> onComplete = {});
};

}  // namespace Zelmor
