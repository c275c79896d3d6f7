#include "app-frame/catalogue/AssetKey.h"

#include <gtest/gtest.h>

#include "engine/core/Error.h"

namespace Zelmor {

TEST(AssetKeyTest, ReadsItsText) {
  const AssetKey cat{"words", "cat", 2};
  EXPECT_EQ(cat.ToString(), "words.cat.2");
  EXPECT_EQ(AssetKey::TryParse("words.cat. +2"), cat);
  EXPECT_EQ(AssetKey::TryParse("words.cat.-1"), (AssetKey{"words", "cat", -1}));
  for (const char* text :
       {"", "words.cat", "words.cat.", "words.cat.x", "words.cat.9999999999", "words.cat.2.en-GB"}) {
    EXPECT_FALSE(AssetKey::TryParse(text)) << text;
  }
  EXPECT_EQ(AssetKey::Parse("words.cat.2.en-GB"), cat);
  EXPECT_THROW(AssetKey::Parse("words.cat"), FormatError);
}

TEST(AssetKeyTest, IsEmptyWithoutSetOrEvent) {
  EXPECT_EQ(AssetKey().ToString(), "..0");
  EXPECT_TRUE(AssetKey().isEmpty());
  EXPECT_TRUE((AssetKey{"words", " ", 1}).isEmpty());
  EXPECT_FALSE((AssetKey{"words", "cat", 0}).isEmpty());
}

}  // namespace Zelmor
