#pragma once

#include "engine/core/Scene.h"
#include "foundation/Names.h"

// What stands behind the screens for grown-ups.
namespace Tandrel::Backdrops {

/// The ship in the morning mist; `shipAt` is its distance from the screen's middle.
void Harbour(Scene& scene, float shipAt);
void Chart(Scene& scene);

}  // namespace Tandrel::Backdrops
