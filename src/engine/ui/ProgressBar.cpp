#include "engine/ui/ProgressBar.h"

#include "engine/ui/Theme.h"

namespace Engine {

void ProgressBar::Draw(Painter& painter) const {
  const Rect area = object().bounds;
  painter.Draw(Theme::track, area);
  Rect filled = area;
  filled.max.x = area.min.x + std::max(area.Height(), area.Width() * fillAmount);
  if (fillAmount > 0) painter.Draw(Theme::bar, filled);
}

}  // namespace Engine
