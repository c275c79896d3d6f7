#include "foundation/variables/ValueSources.h"

#include "engine/drawing/Sprite.h"
#include "engine/test/TestApp.h"
#include "foundation/variables/Condition.h"
#include "foundation/variables/Tweakables.h"

namespace Zelmor {

class ValueSourcesTest : public TestApp {};

TEST_F(ValueSourcesTest, CountsOnWithEachRead) {
  static const AssetOf<IncrementalIntValueSource> count("Count", [](IncrementalIntValueSource& count) {
    count.startingValue = 10;
    count.incrementValue = 5;
  });
  const IntReference next = count;
  EXPECT_EQ(next.value(), 10);
  EXPECT_EQ(next.value(), 15);
  count->Reset();
  EXPECT_EQ(next.value(), 10);
}

TEST_F(ValueSourcesTest, CalculatesWithWholeNumbers) {
  using enum IntArithmeticVariable::Mode;
  const auto sum = MakeAsset<IntArithmeticVariable>("Sum");
  const struct {
    int left;
    IntArithmeticVariable::Mode mode;
    int right, expected;
  } cases[] = {
      {INT32_MAX, Add, 1, INT32_MIN},     {2, Subtract, 5, -3},     {-7, Divide, 2, -3}, {7, Divide, 0, 7},
      {INT32_MIN, Divide, -1, INT32_MIN}, {1 << 30, Multiply, 4, 0}};
  for (const auto& [left, mode, right, expected] : cases) {
    sum->left = left;
    sum->mode = mode;
    sum->right = right;
    EXPECT_EQ(sum->value(), expected) << left << " with " << right;
  }
}

TEST_F(ValueSourcesTest, ComparesWholeNumbers) {
  using Type = IntComparisonBoolValueSource::IntComparisonType;
  const auto comparison = MakeAsset<IntComparisonBoolValueSource>("Comparison");
  const std::pair<Type, std::string> cases[] = {{Type::LessThan, "+--"},
                                                {Type::LessThanOrEqual, "++-"},
                                                {Type::GreaterThan, "--+"},
                                                {Type::GreaterThanOrEqual, "-++"},
                                                {Type::Equal, "-+-"}};
  for (const auto& [type, expected] : cases) {
    comparison->comparisonType = type;
    comparison->valueB = 4;
    std::string results;
    for (const int value : {3, 4, 5}) {
      comparison->valueA = value;
      results += comparison->value() ? '+' : '-';
    }
    EXPECT_EQ(results, expected) << int(type);
  }
}

TEST_F(ValueSourcesTest, PassesOnOtherValues) {
  const auto count = MakeAsset<IntVariable>("Count", 3);
  const auto asFloat = MakeAsset<IntToFloatVariable>("Float");
  asFloat->intValue = count;
  const auto place = MakeAsset<ComposedVector3ValueSource>("Place");
  place->x = asFloat;
  place->z = .5f;
  EXPECT_EQ(place->value(), Vec3(3, 0, .5f));

  const auto chance = MakeAsset<RandomBoolValueSource>("Chance");
  chance->chanceToReturnTrue = .25f;
  int hits = 0;
  for (int i = 0; i < 1000; ++i) hits += chance->value();
  EXPECT_NEAR(hits, 250, 60);
}

TEST_F(ValueSourcesTest, StraysByARandomDistance) {
  const auto stray = MakeAsset<FloatFluctuatingVariable>("Stray");
  stray->source = 10;
  stray->minimum = stray->maximum = 2;
  int sum = 0;
  for (int i = 0; i < 100; ++i) {
    const float value = stray->value();
    EXPECT_TRUE(value == 8 || value == 12) << value;
    sum += int(value);
  }
  EXPECT_NEAR(sum / 100.f, 10, 1);
}

TEST_F(ValueSourcesTest, FillsAFormatWithOtherValues) {
  const auto score = MakeAsset<IntVariable>("Score", 3);
  const auto place = MakeAsset<Vector2Variable>("Place", Vec2{1.5, 3});
  const auto text = MakeAsset<StringFormatter>("Text");
  text->format = "{0:00} at {1}";
  text->Add(score);
  text->Add(place);
  EXPECT_EQ(text->value(), "03 at (1.5, 3.0)");
  text->format = "{2}";
  EXPECT_THROW(text->value(), FormatError);
}

TEST_F(ValueSourcesTest, ATweakIsHeldBetween0And1AndTheRestFollows) {
  static const AssetOf<RangeTweakable> range("Range", [](RangeTweakable& range) {
    range.initialValue = .25f;
    range.tweakValueRange = {10, 0};
    range.tweakValueIntVariable = MakeAsset<IntVariable>("Whole");
  });
  EXPECT_EQ(range->tweakValueFloat(), 7.5f);
  EXPECT_EQ(range->tweakValueIntVariable->value(), 7);
  range->AddValue(2);
  EXPECT_EQ(range->value(), 1);
  EXPECT_EQ(range->tweakValueIntVariable->value(), 0);

  const auto asFloat = MakeAsset<RangeTweakableFloatValueSource>("Float");
  const auto asInt = MakeAsset<RangeTweakableIntValueSource>("Int");
  asFloat->range = asInt->range = range;
  range->SetValue(.25f);
  EXPECT_EQ(asFloat->value(), 7.5f);
  EXPECT_EQ(asInt->value(), 7);

  const AssetOf<ArrayTweakable<std::string>> list(
      "List", [](ArrayTweakable<std::string>& list) { list.tweakArrayValueRange = {"a", "b", "c"}; });
  std::string picked;
  for (float tweak : {.49f, .5f, .99f, 7.f}) {
    list->SetValue(tweak);
    picked += list->tweakValueObject();
  }
  EXPECT_EQ(picked, "abbc");

  const Ref<Scene> scene = Play([](Scene&) {});
  const auto pieces = MakeAsset<SceneObjectArrayTweakable>("Pieces");
  pieces->tweakArrayValueRange = {scene->Add("raft"), scene->Add<Sprite>("boat")->object()};
  const auto piece = MakeAsset<ArrayTweakableSceneObjectValueSource>("Piece");
  piece->array = pieces;
  pieces->SetValue(1);
  EXPECT_EQ(piece->value()->Get<Sprite>(), pieces->GetTweakValueObject<Sprite>());
  EXPECT_TRUE(piece->value()->Get<Sprite>());
}

TEST_F(ValueSourcesTest, AConditionComparesWhatItsSidesReadNow) {
  using Int = Condition::IntConditionType;
  using Float = Condition::FloatConditionType;
  using Bool = Condition::BoolConditionType;
  using String = Condition::StringConditionType;
  const struct {
    Condition condition;
    bool expected;
  } cases[] = {
      {{4, Int::GreaterThan, 4}, false},
      {{4, Int::Equals, 4}, true},
      {{4, Int::NotEquals, 4}, false},
      {{1.f, Float::Approximately, 1.0000005f}, true},
      {{1.f, Float::Approximately, 1.00001f}, false},
      {{0.f, Float::Approximately, 0.f}, true},
      {{false, Bool::False}, true},
      {{"lesson", String::StartsWith, "Le"}, true},
      {{"lesson", String::Contains, "Le"}, false},
      {{"lesson", String::EndsWith, "SON"}, true},
      {{"", String::Equals, ""}, true},
  };
  for (int i = 0; const auto& [condition, expected] : cases) {
    EXPECT_EQ(condition.result(), expected) << "case " << i++;
  }

  const auto lives = MakeAsset<IntVariable>("Lives", 1);
  const Condition isAlive = {lives, Int::GreaterThan, 0};
  EXPECT_TRUE(isAlive.result());
  lives->SetValue(0);
  EXPECT_FALSE(isAlive.result());
}

}  // namespace Zelmor
