#pragma once

#include "literacy/phonics/GPCText.h"

namespace Zelmor {

/// Whether two words differ in exactly one sound: it is another (rain, ran), or one more (rain, train).
bool AreNeighbours(const GPCText& a, const GPCText& b);

}  // namespace Zelmor
