#pragma once

#include "literacy/curriculum/LiteracyContent.h"

namespace Engine {
class Scene;
}

namespace Tandrel {

/// What the lesson wants the game in this scene to play with; nothing outside a lesson.
LiteracyContent LiteracyContentOf(const Scene& scene);

}  // namespace Tandrel
