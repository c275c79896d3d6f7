#include "app-frame/scenery/PlayButton.h"

#include "app-frame/scenery/Moving.h"
#include "engine/ui/CanvasGroup.h"

namespace Tandrel {

PlayButton::PlayButton(float size) : IconButton("play", Theme::action) {
  object().localScale(size / Theme::action.height);
  Attach<Moving>(Moving::Way{.swell = .06f, .seconds = .8f, .isRealTime = true});
}

void AddPlaySign(SceneObject& button, float size) {
  button.At(Centre, {0, 4}).Add<PlayButton>(size)->GetOrAttach<CanvasGroup>()->blocksRaycasts = false;
}

}  // namespace Tandrel
