#include "app-frame/screens/ScreenKey.h"

#include "app-frame/screens/ScreenHandler.h"

namespace Zelmor {

void ScreenKey::ShowScreen(Event<> onComplete) {
  if (named()) named()->ShowScreen(this, std::move(onComplete));
}

void ScreenKey::HideScreen(Event<> onComplete) {
  if (named()) named()->HideScreen(this, std::move(onComplete));
}

}  // namespace Zelmor
