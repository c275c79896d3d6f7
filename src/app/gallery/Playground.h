#pragma once

#include "app/gallery/Gallery.h"
#include "engine/input/Pointer.h"
#include "engine/ui/Image.h"

namespace Tandrel {

/// The background of a page whose objects move about in the play field: a picture that reports presses, a
/// hint above, and a row for buttons below.
class Playground : public Image, public IPointerHandler {
 public:
  /// Adds a playground to the page. With an empty `picture` the page's sky shows.
  static Ref<Playground> Lay(GalleryPage& page, const std::string& picture, const std::string& hint);
  using Image::Image;

  Ref<Label> hint;
  Ref<Row> controls;
  Event<Vec3> onPressed;

 private:
  void OnPointerDown(Pointer& pointer) override { onPressed(pointer.worldPosition()); }
};

}  // namespace Tandrel
