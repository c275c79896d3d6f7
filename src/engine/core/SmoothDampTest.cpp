#include "engine/core/SmoothDamp.h"

#include <gtest/gtest.h>

namespace Engine {

TEST(SmoothDampTest, ItTakesTheSameWayAtAnyFrameRateAndNeverPassesItsTarget) {
  for (const int steps : {1, 3, 12}) {
    float value = 0, velocity = 0;
    for (int i = 0; i < steps; ++i) value = SmoothDamp(value, 10, velocity, .1f, .1f / steps);
    EXPECT_NEAR(value, 5.94f, .01f) << steps;
  }
  float velocity = 500;
  EXPECT_EQ(SmoothDamp(9, 10, velocity, .1f, .02f), 10);
  EXPECT_EQ(velocity, 0);
}

}  // namespace Engine
