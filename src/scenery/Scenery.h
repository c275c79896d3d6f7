#pragma once

#include "engine/core/Component.h"

/// Ready backgrounds, so that the screens of one part of the app look like one place.
namespace Scenery {

void Sky(Engine::Component& canvas);

/// The ship with its crew at sea, on the left; the right is free for a form.
void Harbour(Engine::Component& canvas);

/// Sky, hills and trees, and grass from `skyline` down; measured from the middle, like a play field.
void Meadow(Engine::Component& canvas, float skyline);

/// The ship's wooden wall, bare or with what the crew has hung there.
void Planks(Engine::Component& canvas);
void Cabin(Engine::Component& canvas);

}  // namespace Scenery
