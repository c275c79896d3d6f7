#include "engine/data/Text.h"

#include <gtest/gtest.h>

#include "engine/core/Error.h"
#include "engine/data/Format.h"

namespace Engine {

TEST(Text, WalksCodePoints) {
  const std::string word = "l’été😀";
  EXPECT_EQ(CodePoints(word), U"l’été😀");
  EXPECT_EQ(ToUTF8(CodePoints(word)), word);
  EXPECT_EQ(CodePoints("a\xC3\xED\xA0\x80"), U"a\uFFFD\uFFFD\uFFFD\uFFFD");  // cut short, half a pair
  EXPECT_EQ(ToUpper("Zoë Łuk 1×ÿ"), "ZOË ŁUK 1×Ÿ");
  EXPECT_EQ(ToLower("ÉCOLE ŽŸ"), "école žÿ");
}

TEST(Text, ReadsAndWritesNumbers) {
  EXPECT_EQ(ParseNumber<int>(" +12 "), 12);
  EXPECT_EQ(ParseNumber<double>("-2.5e1"), -25);
  for (const char* none : {"", " ", "1,5", "12x", "+-1", "3000000000"}) {
    EXPECT_FALSE(ParseNumber<int>(none)) << none;
  }
  EXPECT_FALSE(ParseNumber<unsigned>("-1"));
  EXPECT_EQ(ToText(2.f) + ToText(-.1f) + ToText(100000.) + ToText(1e20), "2-0.11000001e+20");
}

NAMED_ENUM(Hand, Left, Right, Both = 4, Neither)

TEST(Text, FillsFormats) {
  struct {
    std::string text, expected;
  } cases[] = {
      {Format("{1}-{0}, {{{2}}}", 12, "é", 2.5f), "é-12, {2.5}"},
      {Format("{0:00}:{1:00}", 5, 125), "05:125"},
      {Format("{0:0.0} {1:0.0} {2:0.} {3:0.00}", 9.95, -.04f, 2.5, 3), "10.0 0.0 3 3.00"},
      {Format("{0:X2}{1:X2} {2:D3}", 10, 255, -7), "0AFF -007"},
      {Format("{0} {1}", true, Hand::Both), "True Both"},
  };
  for (const auto& [text, expected] : cases) EXPECT_EQ(text, expected);
  for (const char* malformed : {"{", "}", "{1}", "{a}", "{0:q}"}) {
    EXPECT_THROW(Format(malformed, 1), FormatError) << malformed;
  }
}

TEST(Text, NamesEnumerations) {
  EXPECT_EQ(ToText(Hand::Neither) + ToText(Hand(9)), "Neither9");
  EXPECT_EQ(EnumNames<Hand>::Parse(" Right "), Hand::Right);
  EXPECT_EQ(EnumNames<Hand>::Parse("Right, Both"), Hand(5));
  EXPECT_EQ(EnumNames<Hand>::Parse("-2"), Hand(-2));
  for (const char* none : {"", "right", "Right,", "Foot"}) EXPECT_FALSE(EnumNames<Hand>::Parse(none)) << none;
  EXPECT_EQ(EnumNames<Hand>::All().size(), 4u);
}

}  // namespace Engine
