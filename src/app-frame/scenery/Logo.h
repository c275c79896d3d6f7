#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/Theme.h"
#include "foundation/Names.h"

namespace Tandrel {

/// The app's name, each letter in a colour of its own.
class Logo : public Label {
 public:
  explicit Logo(const TextStyle& style = Theme::logo)
      : Label(
            "<color=\"#F0673F\">T<color=\"#F59A23\">a<color=\"#3FA45B\">n<color=\"#2C9CA6\">d"
            "<color=\"#4A7BD0\">r<color=\"#8E5BB5\">e<color=\"#E0557B\">l",
            style) {}
};

}  // namespace Tandrel
