#include "app-frame/juice/JuiceUIScreen.h"

#include "app-frame/juice/JuiceFlows.h"
#include "engine/ui/CanvasGroup.h"

namespace Zelmor {

JuiceUIScreen::JuiceUIScreen() : _canvasGroup(GetOrAttach<CanvasGroup>()) {
  show.flows = {FadeIn()};
  hide.flows = {FadeOut()};
}

void JuiceUIScreen::Show() {
  hide.Stop(true);
  show.Play(true);
  OnDoShow();
}

void JuiceUIScreen::Hide() {
  show.Stop(true);
  hide.Play(true);
  OnDoHide();
}

}  // namespace Zelmor
