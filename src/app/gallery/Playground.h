#pragma once

#include "app/gallery/Gallery.h"
#include "engine/input/Pointer.h"
#include "engine/ui/Image.h"

namespace Tandrel {

/// The ground of a page whose things move about in the play field: a picture that tells where it's pressed, a
/// hint above, and a row for buttons below.
class Playground : public Image, public IPointerHandler {
 public:
  /// Without a picture the sky shows.
  static Ref<Playground> Lay(GalleryPage& page, const std::string& picture, const std::string& hint);
  using Image::Image;

  Ref<Label> hint;
  Ref<Row> controls;
  Event<Vec3> onPressed;

 private:
  void OnPointerDown(Pointer& pointer) override { onPressed(pointer.worldPosition()); }
};

}  // namespace Tandrel
