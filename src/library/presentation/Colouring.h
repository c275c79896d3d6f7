#pragma once

#include "engine/drawing/Sprite.h"
#include "foundation/Names.h"

namespace Tandrel::Library {

/// A paragraph's picture above its words: a pencil drawing that gets its colours as they are read.
class Colouring : public Component {
 public:
  Colouring();

  /// Shows the picture with that share of it coloured, from the left. Each new quarter comes as a pen stroke.
  void Show(const PictureRef& picture, float share);

 private:
  void AddStroke();

  Ref<Sprite> _pencil, _paint;
  std::vector<Ref<Cutout>> _strokes;
};

}  // namespace Tandrel::Library
