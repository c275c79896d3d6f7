#include "app/gallery/Gallery.h"

#include <algorithm>

#include "app-frame/scenery/Porthole.h"
#include "app-frame/scenery/Scenery.h"
#include "app-frame/small-ui/SafeAreaFitter.h"
#include "engine/core/Scene.h"

namespace Tandrel {

static std::vector<GalleryEntry>& entries() {
  static std::vector<GalleryEntry> entries;
  return entries;
}

GalleryEntry::GalleryEntry(std::string name, std::string picture, void (*build)(GalleryPage&))
    : name(std::move(name)), picture(std::move(picture)), build(build) {
  entries().insert(std::ranges::upper_bound(entries(), this->name, {}, &GalleryEntry::name), *this);
}

Ref<Column> GalleryPage::Card(std::string heading) {
  const Ref<Column> card = cards->Add<Column>(Theme::card);
  card->align = Align::Fill;
  card->spread = Align::Start;
  card->Add<Label>(std::move(heading), Theme::heading);
  return card;
}

Notes::Notes(int lines) : Label(std::string(lines, '\n'), Theme::caption, Align::Start) {}

void Notes::Write(const std::string& line) {
  std::string all = line + "\n" + text();
  all.pop_back();
  all.resize(all.rfind('\n') + 1);
  text(std::move(all));
}

namespace {

/// The gallery's first screen: a wall with a Porthole for each page.
class Gallery : public Screen {
 public:
  Gallery() {
    Scenery::Planks(*this);
    constexpr Color skies[] = {0x8FD3EE_rgb, 0xFFDFA0_rgb, 0xC9C2F0_rgb, 0xF9C3CF_rgb, 0xC4E8B4_rgb};
    constexpr int columns = 8;
    const int rows = (int(entries().size()) + columns - 1) / columns;
    const Ref<Grid> wall = At(Centre).Add<Grid>(columns);
    int count = 0;
    for (const GalleryEntry& entry : entries()) {
      const Ref<Porthole> way =
          wall->Add<Porthole>(entry.name, entry.picture, 1020.f / rows - 100, skies[count++ % 5]);
      way->label->style(Theme::caption);
      way->label->object().parent()->rect().padding.x = Theme::tightGap;  // so that long names fit a column
      way->onClicked += {this, [=, this] { Open(entry); }};
    }
  }

 private:
  void Open(const GalleryEntry& entry) {
    const Assembly assembly;
    SetActive(false);
    const Ref<GalleryPage> page = scene().Named(entry.name).Add<GalleryPage>();
    Scenery::Sky(*page->Add<Canvas>(Layer::Backdrop));
    page->screen = page->Add<Screen>();
    const Ref<Row> room = page->screen->Add<Row>();
    room->rect().padding = {Theme::margin, Theme::margin};
    room->Attach<SafeAreaFitter>();
    room->Width(Theme::touch).Add("Way back");
    page->cards = room->Grow().Add<Row>()->Add<Row>();
    page->cards->align = Align::Fill;
    page->screen->At(TopLeft).Add<IconButton>("back")->onClicked += {this, [=, this] { Close(*page); }};
    entry.build(*page);
  }

  void Close(GalleryPage& page) {
    page.object().Destroy();
    SetActive(true);
  }
};

}  // namespace

}  // namespace Tandrel

SCENE(Gallery) { scene.Add<Tandrel::Gallery>(); }
