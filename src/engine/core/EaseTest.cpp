#include "engine/core/Ease.h"

#include <gtest/gtest.h>

namespace Engine {

using enum EaseType;

TEST(EaseTest, TheStandardEquations) {
  const struct {
    EaseType type;
    float early, late;  // after 0.3 and 0.8 of the time
  } cases[] = {
      {Linear, .3f, .8f},
      {EaseInQuad, 0.0900f, 0.6400f},
      {EaseOutQuad, 0.5100f, 0.9600f},
      {EaseInOutQuad, 0.1800f, 0.9200f},
      {EaseInCubic, 0.0270f, 0.5120f},
      {EaseOutCubic, 0.6570f, 0.9920f},
      {EaseInOutCubic, 0.1080f, 0.9680f},
      {EaseInQuart, 0.0081f, 0.4096f},
      {EaseOutQuart, 0.7599f, 0.9984f},
      {EaseInOutQuart, 0.0648f, 0.9872f},
      {EaseInQuint, 0.0024f, 0.3277f},
      {EaseOutQuint, 0.8319f, 0.9997f},
      {EaseInOutQuint, 0.0389f, 0.9949f},
      {EaseInSine, 0.1090f, 0.6910f},
      {EaseOutSine, 0.4540f, 0.9511f},
      {EaseInOutSine, 0.2061f, 0.9045f},
      {EaseInExpo, 0.0078f, 0.2500f},
      {EaseOutExpo, 0.8750f, 0.9961f},
      {EaseInOutExpo, 0.0312f, 0.9922f},
      {EaseInCirc, 0.0461f, 0.4000f},
      {EaseOutCirc, 0.7141f, 0.9798f},
      {EaseInOutCirc, 0.1000f, 0.9583f},
      {EaseInBack, -0.0802f, 0.2942f},
      {EaseOutBack, 0.9071f, 1.0465f},
      {EaseInOutBack, -0.0788f, 1.0926f},
      {EaseInElastic, -0.0039f, -0.1250f},
      {EaseOutElastic, 0.8750f, 1.0020f},
      {EaseInOutElastic, 0.0239f, 1.0039f},
      {EaseInBounce, 0.0694f, 0.6975f},
      {EaseOutBounce, 0.6806f, 0.9400f},
      {EaseInOutBounce, 0.0450f, 0.8862f},
  };
  for (const auto& [type, early, late] : cases) {
    EXPECT_NEAR(Eased(type, .3f), early, 1e-3f) << int(type);
    EXPECT_NEAR(Eased(type, .8f), late, 1e-3f) << int(type);
    EXPECT_NEAR(Eased(type, 0), 0, 1e-3f) << int(type);
    EXPECT_NEAR(Eased(type, 1.5f), 1, 1e-3f) << int(type);
    EXPECT_EQ(Easing(type)(1), 1) << int(type);
  }
  EXPECT_FLOAT_EQ(Eased(EaseInExpo, 0), 1 / 1024.f);
}

TEST(EaseTest, ACurveGivesItsOwnValues) {
  const AnimationCurve curve{{{0, 2}, {.5f, 6}, {1, 4}}};
  EXPECT_FLOAT_EQ(curve(.25f), 4);
  const Easing easing = curve;
  EXPECT_FLOAT_EQ(easing(.5f), 6);
  EXPECT_FLOAT_EQ(easing.Ease(100, 200, 1 / 3.f), 6);
  EXPECT_FLOAT_EQ(easing.Ease(100, 200, 2 / 3.f), 4);
  EXPECT_FLOAT_EQ(easing.Ease(100, 200, 1), 4);
}

}  // namespace Engine
