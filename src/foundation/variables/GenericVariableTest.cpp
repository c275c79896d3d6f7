#include "engine/test/TestApp.h"
#include "foundation/variables/TimeSpanVariable.h"

namespace Zelmor {

class GenericVariableTest : public TestApp {};

TEST_F(GenericVariableTest, TellsThoseWhoDontCareForItsTypeTogether) {
  const auto score = MakeAsset<IntVariable>("Score", 3);
  std::string heard;
  const auto hear = [&](char who) { return [&heard, who] { heard += who; }; };
  const auto hearChange = [&](char who) {
    return [&heard, who](int value) { heard += who + std::to_string(value); };
  };
  score->onValueChanged += hearChange('a');
  const Subscription p = score->onChanged().Add(hear('p'));
  score->onValueChanged += hearChange('b');
  const Subscription q = score->onChanged().Add(hear('q'));

  score->value(3);
  EXPECT_EQ(std::exchange(heard, ""), "a3pqb3");
  score->SetValue(4);
  score->Reset();
  EXPECT_EQ(heard, "");

  p->Remove();
  q->Remove();
  score->onChanged() += hear('r');
  score->AddValueWithNotification(INT32_MAX);
  EXPECT_EQ(heard, "a-2147483646b-2147483646r");
}

TEST_F(GenericVariableTest, AReferenceReadsAndWritesWhateverStandsBehindIt) {
  struct Limit : IntCustomVariable {
    int GetValue() override { return 9; }
  };
  const auto lives = MakeAsset<IntVariable>("Lives", 3);
  int told = 0;
  lives->onValueChanged += [&] { ++told; };

  IntReference reference = 1;
  reference.value(5);
  EXPECT_EQ(reference, 5);

  reference = lives;
  reference.value(2);
  EXPECT_EQ(reference, 2);
  EXPECT_EQ(lives->value(), 2);
  EXPECT_EQ(told, 1);

  reference = MakeAsset<Limit>("Limit");
  reference.value(2);
  EXPECT_EQ(reference, 9);

  reference = Ref<IntVariable>();
  EXPECT_THROW(reference.value(2), InvalidOperationError);
  EXPECT_THROW(reference.value(), NullReferenceError);
}

TEST_F(GenericVariableTest, ATimeSpanFollowsItsParts) {
  const auto minutes = MakeAsset<IntVariable>("Minutes", 30);
  const TimeSpanVariable duration{.hours = 1, .minutes = minutes, .seconds = -10};
  EXPECT_EQ(duration.timeSpan().totalSeconds(), 5390);
  minutes->SetValue(45);
  EXPECT_EQ(duration.timeSpan().totalSeconds(), 6290);
  EXPECT_THROW(TimeSpanVariable{.days = INT32_MAX}.timeSpan(), OverflowError);
}

}  // namespace Zelmor
