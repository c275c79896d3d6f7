#pragma once

#include "engine/ui/Theme.h"
#include "foundation/Names.h"

namespace Tandrel {

/// For a button that leads to more of the same, and looks unlike the way out.
inline const ButtonStyle& Signpost() {
  static const ButtonStyle style = [] {
    ButtonStyle sign = Theme::action;
    sign.height = Theme::round.height;
    return sign;
  }();
  return style;
}

}  // namespace Tandrel
