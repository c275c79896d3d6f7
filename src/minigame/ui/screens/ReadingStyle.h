#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/Theme.h"
#include "foundation/Names.h"

namespace Tandrel {

/// The reading style in which the text takes one line of that room, no larger than asked.
inline TextStyle ReadingStyleToFit(const std::string& text, float size, float room) {
  TextStyle style = Theme::reading;
  style.size = size;
  const float width = TextLayout(text, style.bold).Measure(style, 0, Align::Centre).x;
  if (width > room) style.size *= room / width;
  return style;
}

}  // namespace Tandrel
