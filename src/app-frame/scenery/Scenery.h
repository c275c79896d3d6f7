#pragma once

#include "engine/core/Component.h"
#include "engine/drawing/Painter.h"
#include "foundation/Names.h"

/// Ready backgrounds, so that the screens of one part of the app look like one place.
namespace Tandrel::Scenery {

void Sky(Component& canvas);
/// For a square panel, on a canvas or in the play field.
Surface Sun();

/// The ship with its crew at sea, on the left; the right is free for a form.
void Harbour(Component& canvas);

/// Sky, hills and trees, and grass from `skyline` down; measured from the middle, like a play field.
void Meadow(Component& canvas, float skyline);

/// The ship's wooden wall, bare or with what the crew has hung there.
void Planks(Component& canvas);
void Cabin(Component& canvas);

}  // namespace Tandrel::Scenery
