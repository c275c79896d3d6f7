#pragma once

#include "engine/data/TimeSpan.h"
#include "foundation/variables/GenericReference.h"

namespace Zelmor {

/// A length of time whose parts may come from variables: `limit = {.minutes = 1, .seconds = graceSeconds}`.
struct TimeSpanVariable {
  IntReference days, hours, minutes, seconds;

  TimeSpan timeSpan() const {
    return std::chrono::days(days) + std::chrono::hours(hours) + std::chrono::minutes(minutes) +
           std::chrono::seconds(seconds);
  }
};

}  // namespace Zelmor
