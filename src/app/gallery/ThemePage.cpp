#include "app/gallery/Gallery.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Theme.h"

namespace Tandrel {

template <class T>
using Named = std::pair<const char*, const T&>;

/// The theme's text styles, colours and surfaces, each under its name.
GALLERY_PAGE(Theme, "artist-palette") {
  const Ref<Column> texts = page.Card("Text");
  texts->gap = Theme::tightGap;
  const Named<TextStyle> styles[] = {{"display", Theme::display},
                                     {"title", Theme::title},
                                     {"heading", Theme::heading},
                                     {"body", Theme::body},
                                     {"placeholder", Theme::placeholder},
                                     {"caption", Theme::caption},
                                     {"fault", Theme::fault},
                                     {"sign", Theme::sign},
                                     {"logo", Theme::logo}};
  for (const auto& [name, style] : styles) texts->Add<Label>(name, style);

  const Ref<Column> card = page.Card("Colours and surfaces");
  const auto add = [](Component& parent, const char* name, const Surface& surface, Vec2 size) {
    const Ref<Column> sample = parent.Add<Column>(0);
    sample->Size(size.x, size.y).Add<Panel>(surface);
    sample->Add<Label>(name, Theme::caption);
  };
  const Ref<Row> colors = card->Add<Row>();
  const Named<Color> inks[] = {{"ink", Theme::ink},     {"softInk", Theme::softInk}, {"line", Theme::line},
                               {"coral", Theme::coral}, {"sun", Theme::sun},         {"leaf", Theme::leaf},
                               {"sea", Theme::sea},     {"wrong", Theme::wrong}};
  for (const auto& [name, color] : inks) {
    add(*colors, name, {.top = color, .radius = 999}, {84, 84});
  }
  const Ref<Grid> grid = card->Add<Grid>(4);
  const Named<Surface> surfaces[] = {{"card", Theme::card},
                                     {"plate", Theme::plate},
                                     {"list", Theme::list},
                                     {"field", Theme::field},
                                     {"fieldInUse", Theme::fieldInUse},
                                     {"fieldWrong", Theme::fieldWrong},
                                     {"tickBox", Theme::tickBox},
                                     {"ticked", Theme::ticked},
                                     {"brass", Theme::brass},
                                     {"glass", Theme::glass},
                                     {"track", Theme::track},
                                     {"bar", Theme::bar},
                                     {"thumb", Theme::thumb},
                                     {"tint", Theme::tint},
                                     {"spoken", Theme::spoken}};
  for (const auto& [name, surface] : surfaces) {
    add(*grid, name, surface, {200, 96});
  }
}

}  // namespace Tandrel
