#include "lessons/narrative/NarrativeHUD.h"

#include "app-frame/scenery/Moving.h"
#include "app-frame/scenery/PlayButton.h"
#include "engine/ui/CanvasGroup.h"

namespace Tandrel::Lessons {

NarrativeHUD::NarrativeHUD() {
  next = Named("Next").At(BottomRight).Add<PlayButton>();
  replay = Named("Again").At(BottomRight, {-260, 44}).Add<IconButton>("speaker");
  optional = Named("Star").At(BottomRight, {-10, 256}).Size(200, 200).Add<Button>();
  optional->Fill().Add<Panel>(Theme::round.face);
  optional->At(Centre, {0, 8})
      .Add<Image>("star", 150)
      ->Attach<Moving>(Moving::Way{.turn = 9, .seconds = .8f});
  onHideComplete() += [this] { SetActive(false); };
  SetActive(false);
}

void NarrativeHUD::Show(bool offersOptional) {
  hide.Stop(true);
  optional->SetActive(offersOptional);
  SetActive(true);
  canvasGroup()->interactable(true);
  Show();
}

void NarrativeHUD::Hide(bool immediately) {
  canvasGroup()->interactable(false);
  if (immediately) SetActive(false);
  if (isActiveAndEnabled()) Hide();
}

}  // namespace Tandrel::Lessons
