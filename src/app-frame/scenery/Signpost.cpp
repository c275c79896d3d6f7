#include "app-frame/scenery/Signpost.h"

namespace Tandrel {

Ref<Button> AddSignpost(Spot spot, int side) {
  static const ButtonStyle style = [] {
    ButtonStyle sign = Theme::action;
    sign.height = Theme::round.height;
    return sign;
  }();
  return spot.Named(side < 0 ? "Earlier" : "Further").Add<IconButton>(side < 0 ? "back" : "next", style);
}

}  // namespace Tandrel
