#include "app-frame/scenery/PlayButton.h"

#include "app-frame/scenery/Moving.h"
#include "engine/ui/CanvasGroup.h"

namespace Tandrel {

// If the finger is still on the button, the click comes within the frame.
void PressedBySlides::OnPointerUp(Pointer&) {
  _isClicked = false;
  if (!isActiveAndEnabled()) return;
  AtEndOfFrame([this] {
    const Ref<Button> button = Get<Button>();
    if (!_isClicked && button->isActiveAndEnabled()) button->Click();
  });
}

PlayButton::PlayButton(float size) : IconButton("play", Theme::action) {
  object().localScale(size / Theme::action.height);
  Attach<Moving>(Moving::Way{.swell = .06f, .seconds = .8f, .isRealTime = true});
  Attach<PressedBySlides>();
}

void AddPlaySign(SceneObject& button, float size) {
  button.At(Centre, {0, 4}).Add<PlayButton>(size)->GetOrAttach<CanvasGroup>()->blocksRaycasts = false;
}

}  // namespace Tandrel
