#include "app/gallery/Gallery.h"
#include "engine/drawing/Sprite.h"
#include "engine/ui/Theme.h"

using namespace Tandrel;

GALLERY_PAGE(Stretching, "accordion") {
  float y = 3.2f;
  for (const char* word : {"splashing", "up on the deck", "a ship in the moonlight"}) {
    for (const bool keepsEnds : {false, true}) {
      const Ref<Sprite> sail = page.At({keepsEnds ? 4.6f : -3.6f, y}).Add<Sprite>("crew-sail");
      const Ref<Label> label = sail->Add<Label>(word, Theme::heading);
      if (keepsEnds) sail->keptEnds = {.2f, 0};
      sail->size({label->SizeOf(word).x + 1.8f, 2.8f});
    }
    y -= 3.2f;
  }
}
