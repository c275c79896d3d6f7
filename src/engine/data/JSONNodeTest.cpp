#include "engine/data/JSONNode.h"

#include <gtest/gtest.h>

namespace Engine {

TEST(JSONNode, ReadsForgivingly) {
  const JSONNode node = JSONNode::Parse(
      R"({"text":"Zoë","nothing":null,"yes":true,"near":2.9,"below":-2.9,"number in text":" 17 ","list":[1,[2]]})");
  struct {
    const char* key;
    std::string text;
    double number;
    int integer;
    bool boolean, isThere;
  } cases[] = {
      {"text", "Zoë", 0, 0, false, true},       {"nothing", "null", 0, 0, false, false},
      {"yes", "true", 0, 0, true, true},        {"near", "2.9", 2.9, 2, false, true},
      {"below", "-2.9", -2.9, -2, false, true}, {"number in text", " 17 ", 17, 17, false, true},
      {"list", "", 0, 0, false, true},          {"missing", "", 0, 0, false, false},
  };
  for (const auto& expected : cases) {
    SCOPED_TRACE(expected.key);
    const JSONNode& value = node[expected.key];
    EXPECT_EQ(value.text(), expected.text);
    EXPECT_EQ(value.number(), expected.number);
    EXPECT_EQ(value.integer(), expected.integer);
    EXPECT_EQ(value.boolean(), expected.boolean);
    EXPECT_EQ(bool(value), expected.isThere);
  }
  EXPECT_EQ(node["list"][1][0].integer(), 2);
  EXPECT_EQ(node["missing"]["too"][7].text(), "");
  EXPECT_TRUE(node["missing"].elements().empty());
  EXPECT_TRUE(node["missing"].members().isEmpty());
  EXPECT_THROW(node["nothing"].elements(), InvalidDataError);
  EXPECT_THROW(node["list"].members(), InvalidDataError);
}

TEST(JSONNode, WritesWhatItReadInTheSameOrder) {
  const std::string text =
      R"({"z":1,"a":[0.1,-3,1e+300,"\"é\n"],"m":{},"long":[-9223372036854775808,9223372036854775807],"n":null})";
  EXPECT_EQ(JSONNode::Parse(text).ToJSONText(), text);

  JSONNode built = JSONNode::Object();
  built.Set("float", .1f).Set("left out", JSONNode()).Set("list", JSONNode::Array().Add("a").Add(2.0));
  EXPECT_EQ(built.ToJSONText(2), "{\n  \"float\": 0.1,\n  \"list\": [\n    \"a\",\n    2\n  ]\n}");
  EXPECT_EQ(JSONNode::Parse(built.ToJSONText())["list"], built["list"]);
}

TEST(JSONNode, SaysWhereTextIsNotJSON) {
  try {
    JSONNode::Parse("{\"a\":\n1,}");
    FAIL();
  } catch (const FormatError& error) {
    EXPECT_NE(std::string(error.what()).find("line 2, column 3"), std::string::npos) << error.what();
  }
  EXPECT_THROW(JSONNode::Parse(""), FormatError);
  EXPECT_THROW(JSONNode::Parse("[1] 2"), FormatError);
  EXPECT_THROW(JSONNode::Parse(std::string(100000, '[')), FormatError);
}

}  // namespace Engine
