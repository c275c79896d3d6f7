#include "app/gallery/Gallery.h"
#include "engine/ui/Label.h"
#include "engine/ui/Theme.h"

using namespace Tandrel;

GALLERY_PAGE(Text, "input-latin-letters") {
  const Ref<Column> styles = page.Card("Styles");
  styles->Add<Label>("cat", Theme::display);
  styles->Add<Label>("Title", Theme::title);
  styles->Add<Label>("Heading", Theme::heading);
  styles->Add<Label>("Body, for what people read", Theme::body);
  styles->Add<Label>("Caption, for what helps them", Theme::caption);
  styles->Add<Label>("Fault, when something is wrong", Theme::fault);

  const Ref<Column> forms = page.Card("Forms");
  forms->Add<Label>("Some <b>bold</b>, <i>slanted</i> and <color=\"#2C9CA6\">blue</color> words",
                    Theme::body);
  forms->Width(560).Add<Label>(
      "Lines that are centred come out about as long as one another, so that no word stands alone.",
      Theme::body);
  TextStyle shrinking = Theme::title;
  shrinking.leastSize = Theme::caption.size;
  forms->Size(560, 80).Add<Label>("Long words shrink until they fit", shrinking);
  const Ref<Label> letters = forms->Add<Label>("letters", Theme::display);
  const auto spell = [=](float share) {
    auto& characters = letters->characters();
    for (TextCharacter& character : characters) character.color = Theme::ink;
    characters[std::min(size_t(share * characters.size()), characters.size() - 1)].color = Theme::coral;
  };
  letters->Animate({.seconds = 3.5f, .step = spell, .repeats = -1});

  page.screen->At(BottomRight).Add<Label>("Signs stand on scenery", Theme::sign);
}
