#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "foundation/Names.h"

namespace Tandrel {

/// One page of the gallery, where developers try out the engine and the frameworks. Its object is the play
/// field; its cards lie on a canvas in front of it.
class GalleryPage : public Component {
 public:
  /// Adds a card for a few related controls, beside the other cards.
  Ref<Column> Card(std::string heading);
  Ref<Screen> screen;
  Ref<Row> cards;
};

/// A small log: shows the last few lines that were written, the latest first.
class Notes : public Label {
 public:
  explicit Notes(int lines);
  void Write(const std::string& line);
};

struct GalleryEntry {
  GalleryEntry(std::string name, std::string picture, void (*build)(GalleryPage&));

  std::string name, picture;
  void (*build)(GalleryPage&);
};

/// Defines and registers a page: GALLERY_PAGE(Sound, "drum") { page.Card("Music")->Add<Button>("Play"); }
/// It's built anew each time that it is opened.
#define GALLERY_PAGE(Name, picture)                                                    \
  static void Build##Name(Tandrel::GalleryPage& page);                                 \
  static const Tandrel::GalleryEntry galleryEntry##Name(#Name, picture, &Build##Name); \
  static void Build##Name([[maybe_unused]] Tandrel::GalleryPage& page)

}  // namespace Tandrel
