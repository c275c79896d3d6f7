#pragma once

#include "app-frame/SceneName.h"
#include "engine/core/Event.h"

namespace Zelmor {

class ScreenHandler;

/// Lets code anywhere show and hide a screen, through the ScreenHandler that has it. While no handler has
/// registered, the calls do nothing.
class ScreenKey : public SceneName<ScreenHandler> {
 public:
  void ShowScreen(Event<> onComplete = {});
  void HideScreen(Event<> onComplete = {});
};

}  // namespace Zelmor
