#pragma once

#include "foundation/Names.h"

namespace TandrelBackend {

/// How one game went.
struct MinigameStats {
  int score = 0;
  float delayedLumaglyphReadingRating = 0, fastCorrectReadingRating = 0;
  int totalCorrectCount = 0, totalCloseMissCount = 0, totalErrorCount = 0;
};

}  // namespace TandrelBackend
