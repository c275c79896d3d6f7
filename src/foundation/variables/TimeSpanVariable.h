#pragma once

#include "engine/data/TimeSpan.h"
#include "foundation/variables/GenericReference.h"

namespace Zelmor {

/// A length of time whose parts may come from variables: `limit = {.minutes = 1, .seconds = graceSeconds}`.
struct TimeSpanVariable {
  IntReference days, hours, minutes, seconds;

  /// Fails with an OverflowError when the sum is too long for a TimeSpan.
  TimeSpan timeSpan() const {
    return TimeSpan::FromSeconds(days * 86400. + hours * 3600. + minutes * 60. + seconds);
  }
};

}  // namespace Zelmor
