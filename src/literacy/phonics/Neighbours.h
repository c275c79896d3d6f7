#pragma once

#include "literacy/phonics/GPCText.h"

namespace Zelmor {

/// Whether two words differ in exactly one phoneme, which is replaced (rain, ran) or added (rain, train).
bool AreNeighbours(const GPCText& a, const GPCText& b);

}  // namespace Zelmor
