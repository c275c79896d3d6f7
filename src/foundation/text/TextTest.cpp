#include <gtest/gtest.h>

#include "engine/core/Error.h"
#include "foundation/json/JSONUtility.h"
#include "foundation/text/EnumUtility.h"
#include "foundation/text/IETFLanguageTag.h"
#include "foundation/text/ProgressNumber.h"
#include "foundation/text/TextExtensions.h"

namespace Zelmor {

NAMED_ENUM(Role, Teacher, Parent)

TEST(FoundationText, ReadsEnumerations) {
  EXPECT_EQ(ParseEnum("Parent", Role::Teacher), Role::Parent);
  EXPECT_EQ(ParseEnum("parent", Role::Teacher), Role::Teacher);
  EXPECT_EQ(ParseEnumCaseInsensitive<Role>("PARENT"), Role::Parent);
  EXPECT_FALSE(ParseEnumCaseInsensitive<Role>("aunt"));
  EXPECT_EQ(ToString(ToEnumList<Role>("Parent, Teacher,1")), "Parent,Teacher,Parent");
  EXPECT_THROW(ToEnumList<Role>("Parent,,Teacher"), ArgumentError);
}

TEST(FoundationText, CutsAndMarksText) {
  using Fields = std::vector<std::string>;
  EXPECT_EQ(SplitCSV(R"(a,"b,""c""",d)"), (Fields{"a", R"("b,""c""")", "d"}));
  EXPECT_EQ(SplitCSV(R"(a,, "b,)"), (Fields{"a", "", " \"b", ""}));
  EXPECT_TRUE(ContainsCaseInsensitive("Hello World", "WORLD"));
  EXPECT_EQ(ToPlainText(BoldfaceTag("2 > ") + ItalicsTag("1") + ColorTag("!", {1, 0, .5f, 1}) + " <\n>"),
            "2 > 1! <\n>");
  EXPECT_EQ(ColorTag("Hi", 0xFF00AA_rgb), "<color=\"#FF00AA\">Hi</color>");
  EXPECT_EQ((IETFLanguageTag{LanguageCode::En, CountryCode::GB}.ToString()), "en-GB");
}

TEST(FoundationText, OrdersAndReadsProgressNumbers) {
  EXPECT_LT((ProgressNumber{2, 9}), (ProgressNumber{2, 10}));
  EXPECT_GT((ProgressNumber{3, 0}), (ProgressNumber{2, 99}));
  EXPECT_EQ(ProgressNumber::Parse(" 3-12-7").ToString(), "3-12");
  EXPECT_TRUE((OrderedMap<ProgressNumber, int>{{{3, 12}, 1}}).Has({3, 12}));
  EXPECT_FALSE(ProgressNumber::TryParse("3-12-7"));
  for (const char* none : {"", "3", "-4", "a-1", "3-4294967296"}) {
    EXPECT_THROW(ProgressNumber::Parse(none), FormatError) << none;
  }
}

struct Learner {
  explicit Learner(const JSONNode& json) : name(json["name"].text()) {}
  JSONNode ToJSON() const { return JSONNode::Object().Set("name", name); }
  std::string name;
};

TEST(FoundationText, TurnsValuesIntoJSONAndBack) {
  const auto expectBack = [](auto read, const char* text) {
    using T = decltype(read(JSONNode()));
    EXPECT_EQ(JSONUtility::ToJSON<T>(read(JSONNode::Parse(text))).ToJSONText(), text);
  };
  expectBack(&JSONUtility::Extract<std::vector<Learner>>, R"([{"name":"Ann"},{"name":""}])");
  expectBack(&JSONUtility::Extract<OrderedMap<std::string, std::vector<float>>>, R"({"b":[0.1],"a":[]})");
  expectBack(&JSONUtility::Extract<std::vector<Vec2>>, R"([{"x":1.5,"y":-2}])");
  expectBack(&JSONUtility::Extract<std::vector<bool>>, "[true,false]");
  expectBack(&JSONUtility::Extract<OrderedMap<Role, OrderedMap<int, ProgressNumber>>>,
             R"({"Parent":{"7":"3-12"},"Teacher":{}})");

  const JSONNode counts = JSONNode::Parse(R"({"Aunt":1,"Uncle":2,"Teacher":3})");
  EXPECT_EQ((JSONUtility::Extract<OrderedMap<Role, int>>(counts)),
            (OrderedMap<Role, int>{{Role::Teacher, 3}}));

  const JSONNode roles = JSONNode::Parse(R"(["Parent","Aunt","Teacher"])");
  EXPECT_EQ(JSONUtility::ToJSON(JSONUtility::Extract<std::vector<Role>>(roles)).ToJSONText(),
            R"(["Parent","Teacher"])");
  const auto rows = JSONUtility::ExtractArray2D<int>(JSONNode::Parse("[[1,2],[3]]"));
  EXPECT_EQ(JSONUtility::ToJSON(rows).ToJSONText(), "[[1,2],[3,0]]");
  EXPECT_THROW(JSONUtility::ExtractArray2D<int>(JSONNode::Parse("[[1],[2,3]]")), OutOfRangeError);
  EXPECT_TRUE(JSONUtility::ExtractArray2D<int>(JSONNode()).empty());
}

}  // namespace Zelmor
