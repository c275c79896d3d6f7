#include <gtest/gtest.h>

#include "engine/core/Error.h"
#include "literacy/phonics/LetterKey.h"
#include "literacy/phonics/Neighbours.h"
#include "literacy/phonics/PhonicsUtility.h"

namespace Zelmor {

using enum PhonemeKey;

TEST(PhonicsTest, KnowsLettersAndSounds) {
  EXPECT_EQ(LetterKeyUtility::Keys().size(), 26u);
  EXPECT_EQ(LetterKeyUtility::Keys().front(), LetterKey::A);
  for (const char32_t c : std::u32string(U"bB7 -\u00e9")) {
    EXPECT_EQ(LetterKeyUtility::GetLetterKeyForChar(c),
              c == 'b' || c == 'B' ? LetterKey::B : LetterKey::NONE);
  }
  EXPECT_EQ(LetterKeyUtility::GetCharForLetterKey(LetterKey::Q), 'q');
  EXPECT_EQ(LetterKeyUtility::GetCharForLetterKey(LetterKey::Q, true), 'Q');

  EXPECT_EQ(PhonemeKeyUtility::Keys().size(), 50u);
  EXPECT_EQ(PhonemeKeyUtility::Keys().front(), A1);
  EXPECT_EQ(PhonemeKeyUtility::Keys().back(), Z);
}

TEST(PhonicsTest, ReadsLettersWithTheirSound) {
  const struct {
    const char* text;
    GPC gPC;
    const char* written;
  } cases[] = {
      {"a-sh", {"a", SH}, "a-sh"},
      {"a-SH", {"a", SH}, "a-sh"},
      {"e", {"e"}, "e"},
      {"ab-", {"ab-"}, "ab-"},
      {"x--", {"x"}, "x"},
      {"---", {"-"}, "-"},
      {"-", {"-"}, "-"},
      {"a-3", {"a-3"}, "a-3"},
      {"a-xy", {"a-xy"}, "a-xy"},
      {"", {""}, ""},
      {"th-missing", {"th", MISSING}, "th-missing"},
  };
  for (const auto& [text, gPC, written] : cases) {
    EXPECT_EQ(GPC::Parse(text), gPC) << text;
    EXPECT_EQ(gPC.gPCString(), written);
  }
  EXPECT_TRUE(GPC::Parse("Ch-ch") <= GPC::Parse("ch-ch") && GPC::Parse("Ch-ch") != GPC::Parse("ch-ch"));
  EXPECT_TRUE(GPC::Parse("a-a1") < GPC::Parse("a-a2") && GPC::Parse("a-a2") < GPC::Parse("B-b"));
}

TEST(PhonicsTest, NeighboursDifferInOneSound) {
  const GPCText rain = GPCText::Parse("r-r/ai-a2/n-n");
  const std::pair<const char*, bool> cases[] = {{"r-r/a-a1/n-n", true},          {"m-m/a-a2/n-n/e", true},
                                                {"t-t/r-r/ai-a2/n-n", true},     {"r-r/ay-a2", true},
                                                {"r-r/ei-a2/n-n", false},        {"r-r/a-a1/t-t", false},
                                                {"t-t/r-r/ai-a2/n-n/s-z", false}};
  for (const auto& [word, expected] : cases)
    EXPECT_EQ(AreNeighbours(rain, GPCText::Parse(word)), expected) << word;
}

TEST(PhonicsTest, ReadsWritesAndCutsTexts) {
  const GPCText phrase = GPCText::Parse("c-c/a-a1/t-t \n\u00a0\t s-s/a-a1/t-t");
  EXPECT_EQ(phrase.count(), 7u);
  EXPECT_EQ(phrase.text(), "cat sat");
  EXPECT_EQ(phrase.phonemesString(), "c/a/t s/a/t");
  EXPECT_EQ(phrase.gPCString(), "c-c/a-a1/t-t s-s/a-a1/t-t");
  EXPECT_EQ(phrase[3], GPC::space);
  EXPECT_THROW(phrase[7], OutOfRangeError);

  const std::vector<GPCText> words = GPCText::SplitWords(phrase);
  ASSERT_EQ(words.size(), 2u);
  EXPECT_EQ(words[0], GPCText::Parse("c-c/a-a1/t-t"));
  EXPECT_NE(words[0], GPCText::Parse("c-k/a-a1/t-t"));
  EXPECT_EQ(GPCText::Join(GPC::space, words), phrase);
  EXPECT_EQ(GPCText::Join(GPC::hyphen, {words[0], words[1], words[0]}).text(), "cat\u2011sat\u2011cat");

  EXPECT_TRUE(GPCText::Parse("").isEmpty());
  EXPECT_EQ(GPCText::Parse(" c-c"), GPCText({{""}, GPC::space, {"c", C}}));
  EXPECT_EQ(GPCText::SplitWords(GPCText::Parse("c-c ")).size(), 2u);
  EXPECT_EQ(GPCText::SplitWords({}).size(), 1u);
}

TEST(PhonicsTest, HearsConsonantVowelConsonant) {
  for (const char* word : {"c-c/a-a1/t-t", "sh-sh/i-i1/p-p", "r-r/i-i1/ng-ng", "c-c/a-a2/k-c/e"}) {
    EXPECT_TRUE(PhonicsUtility::IsCVC(GPCText::Parse(word))) << word;
  }
  for (const char* word :
       {"c-c/a-a1/t-t/s-s", "tr-tr/ee-e2/t-t", "a-a1/t-t", "c-c/a-missing/t-t", "a-a1 t-t", ""}) {
    EXPECT_FALSE(PhonicsUtility::IsCVC(GPCText::Parse(word))) << word;
  }
  EXPECT_FALSE(PhonicsUtility::IsVowel(NONE));
  EXPECT_THROW(PhonicsUtility::IsVowel(MISSING), NotSupportedError);
  EXPECT_TRUE(FirstPhonemeComparer::Compare(GPCText::Parse("k-c/i-i1/t-t"), GPCText::Parse("c-c/a-a1/t-t")));
}

}  // namespace Zelmor
