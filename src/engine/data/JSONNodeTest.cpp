/*
 * Checks the JSON tree and the functions that handle members as plain text. The tree tests cover
 * lenient reading, writing back unchanged and the failures on bad text. The text tests use the
 * tree as their measure: a member's text has to be what its node would write.
 */
#include "engine/data/JSONNode.h"

#include <gtest/gtest.h>

#include "engine/data/JSONText.h"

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
  // Null has the text "null" but counts as not there, while a missing member has an empty text.
  // 2.9 and -2.9 are both cut toward zero, and " 17 " shows that blanks around a number in a
  // string don't matter.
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
  // Looking further into a missing node by key or index gives a missing node again.
  EXPECT_EQ(node["missing"]["too"][7].text(), "");
  EXPECT_TRUE(node["missing"].elements().empty());
  EXPECT_TRUE(node["missing"].members().isEmpty());
  // Null fails here although a missing node gives an empty list.
  EXPECT_THROW(node["nothing"].elements(), InvalidDataError);
  EXPECT_THROW(node["list"].members(), InvalidDataError);
}

TEST(JSONNode, WritesWhatItReadInTheSameOrder) {
  const std::string text =
      R"({"z":1,"a":[0.1,-3,1e+300,"\"é\n"],"m":{},"long":[-9223372036854775808,9223372036854775807],"n":null})";
  // The text is already compact and its numbers are in shortest form, so it must come back
  // exactly. It holds both ends of the int64_t range, which a double would not keep.
  EXPECT_EQ(JSONNode::Parse(text).ToJSONText(), text);

  JSONNode built = JSONNode::Object();
  // The missing value leaves no member behind, and 2.0 is written as 2.
  built.Set("float", .1f).Set("left out", JSONNode()).Set("list", JSONNode::Array().Add("a").Add(2.0));
  EXPECT_EQ(built.ToJSONText(2), "{\n  \"float\": 0.1,\n  \"list\": [\n    \"a\",\n    2\n  ]\n}");
  EXPECT_EQ(JSONNode::Parse(built.ToJSONText())["list"], built["list"]);
}

TEST(JSONNode, SaysWhereTextIsNotJSON) {
  try {
    JSONNode::Parse("{\"a\":\n1,}");
    FAIL();
  } catch (const FormatError& error) {
    // The comma is the second character of the second line, so the brace that can't follow it is
    // at column 3.
    EXPECT_NE(std::string(error.what()).find("line 2, column 3"), std::string::npos) << error.what();
  }
  EXPECT_THROW(JSONNode::Parse(""), FormatError);
  EXPECT_THROW(JSONNode::Parse("[1] 2"), FormatError);
  // Fails at the limit on depth, long before the text ends.
  EXPECT_THROW(JSONNode::Parse(std::string(100000, '[')), FormatError);
}

TEST(JSONText, HoldsTheMembersAsATreeWouldWriteThem) {
  const std::string object =
      R"({"a": [1, -2.50, 1e400, {"b\n\"": null, "c": []}, {}, [true, false]], "\u0061b": "Zo\u00eb", "a b": 18446744073709551615})";
  // 1e400 is too large for a double and fails to parse, so it is swapped for a number that fits;
  // the unchanged text serves as a wrong one below.
  const JSONNode tree = JSONNode::Parse(Replace(object, "1e400", "1e40"));
  // The deepest value, "c", is the fourth level with the outer object counted, so a limit of 4
  // just suffices.
  const auto members = MembersAsText(Replace(object, "1e400", "1e40"), 4);
  EXPECT_EQ(members.size(), 3u);
  for (const auto& [name, text] : members) EXPECT_EQ(text, tree[name].ToJSONText());
  for (const std::string& wrong :
       {object, std::string("[1]"), std::string("1"), std::string("{\"a\":1"), std::string()})
    EXPECT_THROW(MembersAsText(wrong, 4), FormatError) << wrong;
  // Here the outer object and four arrays make five levels.
  EXPECT_THROW(MembersAsText(R"({"a": [[[[]]]]})", 4), FormatError);
}

TEST(JSONText, TakesOneMoreMember) {
  // The first member needs no comma, the second does, and the line break in its name is escaped.
  EXPECT_EQ(WithMember(WithMember("{}", "a", "1"), "b\n", "[]"), R"({"a":1,"b\n":[]})");
}

}  // namespace Engine
