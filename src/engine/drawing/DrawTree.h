#pragma once

#include "engine/drawing/Visual.h"

namespace Engine {

/// Draws what is active in all loaded scenes, from back to front.
void DrawScenes(Painter& painter);
/// The topmost visual under a point of the world that takes touches there.
Ref<Visual> TopmostAt(Vec2 world);

}  // namespace Engine
