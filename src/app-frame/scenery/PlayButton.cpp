#include "app-frame/scenery/PlayButton.h"

#include "app-frame/scenery/Moving.h"
#include "app-frame/scenery/PressedBySlides.h"
#include "engine/ui/CanvasGroup.h"

namespace Tandrel {

PlayButton::PlayButton(float size) : IconButton("play", Theme::action) {
  object().localScale(size / Theme::action.height);
  Attach<Moving>(Moving::Way{.swell = .06f, .seconds = .8f, .isRealTime = true});
  Attach<PressedBySlides>();

  constexpr float handHeight = 280;
  _hand = At(Centre).Add<Image>("tutorial-hand", handHeight * Theme::action.height / size);
  _hand->rect().pivot = {.5f, .93f};
  _hand->takesTouch = false;
  _hand->Attach<Moving>(Moving::Way{.move = {0, -16}, .seconds = .5f, .isRealTime = true});
  _hand->SetActive(false);
}

Routine PlayButton::PointOut() {
  constexpr int patience = 12;
  for (int seconds = 0;; ++seconds) {
    if (!isPointedOut || !interactable() || !IsInteractable(object())) seconds = 0;
    _hand->SetActive(seconds >= patience);
    co_await RealSeconds(1);
  }
}

void AddPlaySign(SceneObject& button, float size) {
  button.At(Centre, {0, 4}).Add<PlayButton>(size)->GetOrAttach<CanvasGroup>()->blocksRaycasts = false;
}

}  // namespace Tandrel
