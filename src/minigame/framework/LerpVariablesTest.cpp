#include "minigame/framework/LerpVariables.h"

#include "engine/test/TestApp.h"

namespace Tandrel {

using LerpVariablesTest = TestApp;

TEST_F(LerpVariablesTest, FollowTheirFactorWithinTheirBounds) {
  const auto factor = MakeAsset<FloatVariable>("Factor");
  const auto speed = MakeAsset<FloatMinMaxLerpVariable>("Speed");
  speed->lerp = {6, 2, factor};
  const IntLerp count{0, 3, factor};
  const GenericArrayLerp<char> size{{'S', 'M', 'L', 'X'}, factor};

  for (const auto& [t, speedThen, countThen, sizeThen] :
       {std::tuple(-1.f, 6.f, 0, 'S'), {.5f, 4.f, 1, 'M'}, {.99f, 2.04f, 2, 'L'}, {7.f, 2.f, 3, 'X'}}) {
    factor->value(t);
    EXPECT_FLOAT_EQ(FloatReference(speed), speedThen) << t;
    EXPECT_EQ(count.value(), countThen) << t;
    EXPECT_EQ(size.value(), sizeThen) << t;
  }
  const auto progress = MakeAsset<IntMinMaxInverseLerpVariable>("Progress");
  progress->lerp = {2, 6, 5};
  EXPECT_FLOAT_EQ(FloatReference(progress), .75f);
  EXPECT_EQ(IntInverseLerp(2, 2, 5).value(), 0);
  EXPECT_EQ(GenericArrayLerp<int>().value(), 0);
  EXPECT_EQ(TakeErrors(), 1);
}

}  // namespace Tandrel
