#pragma once

#include "engine/ui/Image.h"
#include "foundation/Names.h"

namespace Tandrel {

/// Gives the first image on its object or below one of two colours.
class ImageRecolorSwitcher : public Component {
 public:
  Color colorTrue = white, colorFalse = white;

  void SetValue(bool value) { GetBelow<Image>()->color = value ? colorTrue : colorFalse; }
};

}  // namespace Tandrel
