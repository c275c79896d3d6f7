#pragma once

#include "engine/core/Math.h"
#include "engine/core/Time.h"

namespace Engine {

/// One step of a critically damped spring: it gets most of the way to `target` in `smoothTime` seconds and
/// never passes it. The caller keeps `velocity` from step to step. How the time is cut into steps makes no
/// difference.
inline float SmoothDamp(float current, float target, float& velocity, float smoothTime,
                        float seconds = Time::delta()) {
  const float stiffness = 2 / std::max(smoothTime, 1e-4f), decay = std::exp(-stiffness * seconds);
  const float offset = current - target, push = (velocity + stiffness * offset) * seconds;
  const float nextOffset = (offset + push) * decay;
  const bool wouldPass = nextOffset * offset < 0;
  velocity = wouldPass ? 0 : (velocity - stiffness * push) * decay;
  return wouldPass ? target : target + nextOffset;
}

}  // namespace Engine
