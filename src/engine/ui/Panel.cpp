#include "engine/ui/Panel.h"

namespace Engine {

Panel::Panel(const Surface& surface) : surface(surface) {
  if (!object().isOnCanvas()) size(std::as_const(*this).rect().size);
}

}  // namespace Engine
