#pragma once

#include "engine/core/Component.h"
#include "engine/drawing/Painter.h"
#include "foundation/Names.h"

/// Ready backgrounds, so that the screens of one part of the app look like one place.
namespace Tandrel::Scenery {

void Sky(Component& canvas);
/// The look of the sun, for a square Panel on a canvas or in the play field.
Surface Sun();

/// The ship with its crew at sea, on the left; the right is free for a form.
void Harbour(Component& canvas);

/// Sky, hills and trees, with grass below `skyline`, a height measured from the middle of the screen.
void Meadow(Component& canvas, float skyline);

/// The ship's wooden wall: bare as `Planks`, with an anchor and a compass as `Cabin`.
void Planks(Component& canvas);
void Cabin(Component& canvas);

}  // namespace Tandrel::Scenery
