#include "engine/core/Random.h"
#include "engine/test/TestApp.h"
#include "foundation/json/ContentRecord.h"
#include "literacy/phonics/PhonicsUtility.h"
#include "literacy/words/GameWordsDirectory.h"

namespace TandrelDatabase {

using enum PhonemeKey;
using Analysis = FirstSoundAnalysis::AnalysisType;

class GameWordsTest : public TestApp {
 protected:
  static std::string Keys(const GameWords& words) {
    std::string keys;
    for (const GameWord* word : words) keys += word->key + " ";
    return keys;
  }

  const GameWordsDirectory directory = GameWordsDirectory::Load(R"({
    "version": "3.0",
    "words": {
      "cat": {"pronunciation": "c-c/a-a1/t-t", "difficultyValue": 0.1, "audio": "cat", "image": "cat",
              "imageDecoys": ["ship"], "asInPhrase": "a black cat"},
      "ship": {"pronunciation": "sh-sh/i-i1/p-p", "difficultyValue": 0.5, "image": "ship"},
      "Cake": {"pronunciation": "c-c/a-a2/k-c/e", "difficultyValue": 0.5, "audio": false},
      "red": {"pronunciation": "r-r/e-e1/d-d", "difficultyValue": 0.2, "audio": "red"},
      "tree": {"pronunciation": "tr-tr/ee-e2", "difficultyValue": 0.9},
      "odd": {}
    },
    "colors": {"red": "#F00", "rose": "#ff008080", "none": "reddish"}
  })");
};

TEST_F(GameWordsTest, FindsWhatAQueryAsksFor) {
  const PhonemeKeyFlags allSounds(PhonemeKeyUtility::Keys());
  const struct {
    GameWordsQuery query;
    const char* found;
  } cases[] = {
      {{}, "cat ship cake red tree "},
      {{.external = ExternalQuery::HasImage}, "cat ship red "},
      {{.external = ExternalQuery::HasImage | ExternalQuery::HasAudio}, "cat red "},
      {{.external = ExternalQuery::HasImageDecoys}, "cat "},
      {{.external = ExternalQuery::HasDecoys}, ""},
      {{.isCVC = true}, "cat ship cake red "},
      {{.firstSounds = PhonemeKeyFlags{C, TR}}, "cat cake tree "},
      {{.firstSounds = PhonemeKeyFlags{NONE}}, ""},
      {{.composition = {}}, "cat ship cake red tree "},
      {{.composition = {.mainPhonemes = {A1, C}}}, ""},
      {{.composition = {.mainPhonemes = {A1, C}, .fillerPhonemes = {T}}}, "cat "},
      {{.composition = {.mainPhonemes = {A1, A2}, .fillerPhonemes = allSounds}}, "cat cake "},
      {{.composition = {.fillerPhonemes = {TR, E2}}}, "tree "},
      {{.composition = {.mainLetters = {LetterKey::C, LetterKey::A, LetterKey::T}}}, "cat "},
      {{.length = LengthLimitParameter::LimitByLetterCount(4, 40)}, "ship cake tree "},
      {{.length = LengthLimitParameter::LimitByPhonemeCount(0, 3)}, "cat ship red tree "},
  };
  for (const auto& [query, found] : cases) {
    EXPECT_EQ(Keys(directory.Search(query)), found) << "case " << &query - &cases[0].query;
  }
  EXPECT_THROW(LengthLimitParameter::LimitByLetterCount(5, 3), ArgumentError);
  EXPECT_EQ(Keys(directory.Search({"Tree", "zebra", "cat"})), "tree cat ");

  const CompositionalQuery query{
      .mainPhonemes = {MISSING, A1}, .mainLetters = {LetterKey::B, LetterKey::A}, .fillerPhonemes = {B}};
  EXPECT_EQ(query.ToString(), "Phonemes: A1, B; Letters: A, B");
  EXPECT_EQ(LengthLimitParameter::LimitByPhonemeCount(0, 20).ToString(), "LimitByPhonemeLength : 1, 10");
}

TEST_F(GameWordsTest, LooksWordsUp) {
  EXPECT_EQ(directory["CAT"].asInPhrase, "a black cat");
  EXPECT_EQ(directory.Find("zebra"), nullptr);
  EXPECT_THROW(directory["zebra"], KeyNotFoundError);
  EXPECT_EQ(GetGameWordWithClosestDifficultyValue(directory.Search(GameWordsQuery()), .52f).key, "ship");
  EXPECT_THROW(GetGameWordWithClosestDifficultyValue({}, 0), InvalidOperationError);

  EXPECT_EQ(directory.colors().At("red"), 0xFF0000_rgb);
  EXPECT_EQ(directory.colors().At("rose"), (Color{1, 0, 128 / 255.f, 128 / 255.f}));
  EXPECT_EQ(directory.colors().At("none"), white);
}

TEST_F(GameWordsTest, ReadsTheOldFormat) {
  const auto old = GameWordsDirectory::Load(R"({"version": "2.0", "words": {"fish": {
    "pronunciation": [{"letters": "f", "sounds": ["F"]}, {"letters": "i", "sounds": ["I1"]},
                      {"letters": "sh", "sounds": ["SH"]}, {"letters": "x", "sounds": ["C", "S"]}, {"letters": "e"}],
    "audio": false, "image": true, "rhymes": ["dish"]}}})");
  const GameWord& fish = old["fish"];
  EXPECT_EQ(fish.pronunciation.gPCString(), "f-f/i-i1/sh-sh/x-missing/e");
  EXPECT_FALSE(fish.hasAudio);
  EXPECT_TRUE(fish.hasImage);
  EXPECT_EQ(fish.rhymes, std::vector<std::string>{"dish"});
}

TEST_F(GameWordsTest, SaysWhereAFileIsWrong) {
  const std::pair<const char*, const char*> cases[] = {
      {"{", "Invalid GameWordsDirectory JSON format!"},
      {R"({"words": []})", "Error in GameWordsDirectory parsing! words: Not an object"},
      {R"({"gpc_grouping": {"1": {}}})", "gpc_grouping.1: Not an array"},
      {R"({"gpc_grouping": {"version": 2, "weight_table": {"1": 2000000000}}})", "A weight is at most 100"},
      {R"({"gpc_grouping": {"version": 2, "directory": {"one": {}}}})", "directory.one: Not a number"},
      {R"({"gpc_grouping": {"version": 2, "directory": {"1": {"b-b": 1, "b-B": 1}}}})", "1.b-B: It is there"},
  };
  for (const auto& [text, problem] : cases) {
    try {
      GameWordsDirectory::Load(text);
      ADD_FAILURE() << text;
    } catch (const InvalidDataError& error) {
      EXPECT_NE(std::string(error.what()).find(problem), std::string::npos) << error.what();
    }
  }
}

TEST_F(GameWordsTest, ABadWordCostsOnlyItself) {
  const auto words = GameWordsDirectory::Load(R"({"words": {
    "cat": {"pronunciation": ["c"]}, "dog": {"difficultyLevel": 99999999999}, "pig": {"decoys": "dog"},
    "hen": 3, "fox": {"difficultyValue": 1e99},
    "sun": {"difficultyLevel": 1}, "Sun": {}, "Cat": {"difficultyLevel": 2}}})");
  EXPECT_EQ(words.words().size(), 2u);
  EXPECT_EQ(words["Sun"].difficultyLevel, 1);
  EXPECT_EQ(words["cat"].difficultyLevel, 2);
  EXPECT_EQ(log, (std::vector<std::string>{
                     "words.cat is left out: words.cat.pronunciation: Not a text",
                     "words.dog is left out: words.dog.difficultyLevel: 99999999999 is out of range",
                     "words.pig is left out: words.pig.decoys: Not an array",
                     "words.hen is left out: words.hen: Not an object",
                     "words.fox is left out: words.fox.difficultyValue: 1e+99 is out of range",
                     "words.Sun is left out: words.Sun: The word is there already"}));
}

TEST_F(GameWordsTest, WritesWhatItCounted) {
  const auto words = GameWordsDirectory::Load(
      R"({"words": {"The": {"pronunciation": "Th-dh/e-u2"}, "cake's": {"pronunciation": "c-c/a-a2/k-c/e/'s-s"},
                    "then": {"pronunciation": "th-dh/e-e1/n-n"}},
          "gpc_grouping": {"version": 2, "culling": 3, "weight_table": {}}})");
  EXPECT_EQ(ContentRecord::ToJSON(words.gPCGrouping()).ToJSONText(),
            R"({"version":2,"culling":3,"weight_table":{},"directory":{"2":{"th-dh":2},)"
            R"("1":{"a-a2":1,"c-c":1,"e":1,"e-e1":1,"e-u2":1,"k-c":1,"n-n":1,"s-s":1}}})");
  const JSONNode sounds = ContentRecord::ToJSON(words.firstSoundAnalysis());
  EXPECT_EQ(sounds["min_valid_word_count"].integer(), 4);
  EXPECT_EQ(sounds["word_count_lookup_all"].members().size(), 50u);
  EXPECT_EQ(sounds["word_count_lookup_all"]["DH"].integer(), 2);
}

TEST_F(GameWordsTest, DrawsDecoysThatShareNothing) {
  const auto load = [](const char* grouping) {
    return GPCGrouping(ContentNode(JSONNode::Parse(grouping)), {});
  };
  const GPCGrouping& grouping = directory.gPCGrouping();
  for (int seed = 0; seed < 50; ++seed) {
    Random::Seed(uint64_t(seed));
    const GPCText targets = GPCText::Parse("sh-sh/a-a1");
    const std::vector<GPC> decoys = grouping.GenerateDecoys(targets, 3);
    EXPECT_EQ(decoys.size(), 3u);
    LetterKeyFlags letters = LettersOf(targets);
    PhonemeKeyFlags sounds = SoundsOf(targets);
    for (const GPC& decoy : decoys) {
      EXPECT_FALSE(LettersOf(decoy).Shares(letters) || sounds.Has(decoy.phoneme)) << decoy.gPCString();
      letters = letters | LettersOf(decoy);
      sounds.Add(decoy.phoneme);
    }
  }
  const auto few = load(R"({"1": ["a-a1", "b-b", "c-c", "d-d", "e-e1", "f-f", "g-g", "h-h", "i-i1"]})");
  const auto countVowels = [&](const char* targets) {
    return std::ranges::count_if(few.GenerateDecoys(GPCText::Parse(targets), 2),
                                 [](const GPC& decoy) { return PhonicsUtility::IsVowel(decoy.phoneme); });
  };
  for (int draw = 0; draw < 20; ++draw) {
    EXPECT_GE(countVowels("a-a1"), 1) << "A lone vowel would give itself away";
    EXPECT_LE(countVowels("b-b"), 1);
    EXPECT_EQ(countVowels("b-b/e-e1"), 1);
  }
  EXPECT_TRUE(grouping.GenerateDecoys(GPCText::Parse("a-a1"), 0).empty());
  EXPECT_TRUE(
      load(R"({"version": 2, "culling": 9, "directory": {"1": {"b-b": 8}}})").GenerateDecoys({}, 1).empty());
  EXPECT_EQ(load(R"({"1": ["b-b", "d-d"], "2": ["sh-sh"]})").GenerateDecoys({}, -1).size(), 3u);
  const auto weighted =
      load(R"({"version": 2, "weight_table": {"1": 0}, "directory": {"1": {"b-b": 8}, "2": {"sh-sh": 1}}})");
  EXPECT_EQ(weighted.GenerateDecoys({}, 2), std::vector<GPC>{GPC::Parse("sh-sh")});
  const auto silent = load(R"({"1": ["b", "d-d"]})");
  EXPECT_EQ(silent.GenerateDecoys(GPCText::Parse("e"), 2), std::vector<GPC>{GPC::Parse("d-d")});
}

TEST_F(GameWordsTest, CountsFirstSounds) {
  const std::string words = R"({"words": {
    "sun": {"pronunciation": "s-s", "image": "sun", "audio": "sun"}, "sock": {"pronunciation": "s-s", "image": "socks"},
    "sit": {"pronunciation": "s-s", "image": "sit"}, "sand": {"pronunciation": "s-s", "image": "sand"},
    "sad": {"pronunciation": "s-s"}, "tap": {"pronunciation": "t-t"}, "quiet": {"pronunciation": "h"}},
    "first_sound_analysis": )";
  const auto counted = GameWordsDirectory::Load(words + "null}");
  EXPECT_EQ(counted.firstSoundAnalysis().GetValidPhonemeKeys(Analysis::ImageOnly), std::vector{S});
  EXPECT_TRUE(counted.firstSoundAnalysis().GetValidPhonemeKeys(Analysis::AudioOnly).empty());

  const auto told =
      GameWordsDirectory::Load(words + R"({"word_count_lookup_image_only": {"NONE": 4, "B": 1, "T": 0}}})");
  EXPECT_EQ(told.firstSoundAnalysis().GetValidPhonemeKeys(Analysis::ImageOnly), std::vector{B});
  EXPECT_EQ(told.firstSoundAnalysis().GetValidPhonemeKeys(Analysis::All), (std::vector{S, T}));
}

}  // namespace TandrelDatabase
