#pragma once

#include "engine/drawing/Visual.h"

namespace Engine {

/// Draws what is active in all loaded scenes, from back to front.
void DrawScenes(Painter& painter);
/// What a finger on a point of the world can mean, the topmost first: colliders, and what is seen on objects
/// that have none.
std::vector<Ref<Component>> HitsAt(Vec2 world);

}  // namespace Engine
