#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/Theme.h"
#include "foundation/Names.h"

namespace Tandrel {

/// The reading style at `size`, or smaller if the text would otherwise be wider than `room`.
inline TextStyle ReadingStyleToFit(const std::string& text, float size, float room) {
  TextStyle style = Theme::reading;
  style.size = size;
  const float width = TextLayout(text, style.bold).Measure(style, 0, Align::Centre).x;
  if (width > room) style.size *= room / width;
  return style;
}

}  // namespace Tandrel
