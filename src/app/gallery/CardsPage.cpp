#include "app/gallery/Gallery.h"
#include "engine/ui/Button.h"

namespace Tandrel {

static void Turn(Button& card) {
  const float from = card.object().localAngles().y, to = from < 90 ? 180 : 0;
  card.Animate(
      {.seconds = .6f,
       .ease = EaseType::EaseInOutCubic,
       .step = [=, &card](float share) { card.object().localAngles({0, Blend(from, to, share), 0}); },
       .aspect = Aspect::Turn});
}

/// Cards that turn their other side to whoever taps them.
GALLERY_PAGE(Cards, "joker") {
  const Ref<Grid> table = page.cards->Add<Grid>(4, Theme::wideGap);
  for (const char* face : {"fox", "bear", "rabbit-face", "frog", "owl", "panda", "lion", "cat-face"}) {
    const Ref<Button> card = table->Named(face).Size(260, 360).Add<Button>();
    const Ref<Panel> front = card->Fill().Add<Panel>(Theme::card),
                     back = card->Fill().Add<Panel>(Theme::list);
    front->At(Centre).Add<Image>(face, 180);
    back->At(Centre).Add<Image>("anchor", 140);
    back->object().localAngles({0, 180, 0});
    for (const Ref<Panel>& side : {front, back}) side->Attach<OneSided>();
    card->onClicked += {card, [=] { Turn(*card); }};
  }
}

}  // namespace Tandrel
