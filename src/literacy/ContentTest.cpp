#include "engine/device/Content.h"
#include "engine/device/Files.h"
#include "engine/test/TestApp.h"
#include "foundation/json/ContentRecord.h"
#include "literacy/curriculum/Curriculum.h"
#include "literacy/words/Words.h"

namespace TandrelDatabase {

/// Checks what the app itself plays with. Whatever a file has that doesn't read is in the log.
class ContentTest : public TestApp {
 protected:
  ~ContentTest() override { EXPECT_EQ(log, std::vector<std::string>()); }

  static JSONNode Read(const std::string& file) { return JSONNode::Parse(ReadFile(ContentFile(file))); }

  /// What is written holds all that the file says.
  static void ExpectWithin(const JSONNode& file, const JSONNode& written, const std::string& place) {
    if (file.isObject()) {
      for (const auto& [name, member] : file.members())
        ExpectWithin(member, written[name], place + "." + name);
    } else if (file.isArray()) {
      ASSERT_EQ(file.elements().size(), written.elements().size()) << place;
      for (size_t i = 0; i < file.elements().size(); ++i) ExpectWithin(file[i], written[i], place + "[]");
    } else {
      EXPECT_EQ(file, written) << place;
    }
  }

  /// Whether somebody records it: a word, a single sound or a phrase.
  bool IsRecorded(const AssetKey& key) const {
    if (key.keySet == "wordaudios") return key.version == 1 && words.Find(key.keyEvent);
    if (key.keySet == "phonemes") return key.version == 1 && PhonemeKeyUtility::Find(key.keyEvent);
    return bool(phrases[key.ToString()]);
  }

  /// How many words, sounds or letters a minigame has to choose from.
  size_t CountChoices(const LiteracyContent& content) const {
    if (const auto* letters = std::get_if<LettersContent>(&content)) return letters->set.size();
    if (const auto* characters = std::get_if<LumaglyphCharactersContent>(&content))
      return characters->set.size();
    const auto* game = std::get_if<GameWordsContent>(&content);
    if (!game) return 0;
    GameWordsQuery query{.external = ExternalQuery::HasAudio | ExternalQuery::HasImage};
    if (game->maxLetterCount) {
      query.composition = {game->mainPhonemeKeySet, game->mainLetterSet, game->fillerPhonemeKeySet,
                           game->fillerLetterSet};
      query.length = LengthLimitParameter::LimitByLetterCount(game->minLetterCount, game->maxLetterCount);
    }
    return words.Search(query).size();
  }

  void Check(const LessonStep& step, const std::string& place) const {
    for (const AssetKey& key : step.GetAssetKeySet()) EXPECT_TRUE(IsRecorded(key)) << place << key.ToString();
    if (const auto* minigame = step.As<MinigameLessonStep>()) {
      EXPECT_GE(CountChoices(minigame->literacyContent), 4u) << place << step.selectionString();
    }
    if (const auto* minigame = step.As<NarrativeMinigameLessonStep>()) {
      std::visit([&](const auto& rounds) { EXPECT_GE(rounds.size(), 3u) << place; }, minigame->contents);
    }
  }

  const GameWordsDirectory& words = Words();
  const JSONNode phrases = Read("phrases/curriculum.json");
};

TEST_F(ContentTest, WordsAreSpeltHeardAndShown) {
  for (const char* file : {"words/words.json", "words/nonsense.json"}) {
    const GameWordsDirectory directory(Read(file));
    for (const GameWord& word : directory.words()) {
      EXPECT_EQ(word.pronunciation.text(), word.key);
      EXPECT_FALSE(SoundsOf(word.pronunciation).Has(PhonemeKey::MISSING)) << word.key;
      EXPECT_TRUE(word.hasAudio) << word.key;
      EXPECT_EQ(bool(PictureOf(word)), word.hasImage) << word.key;
      for (const std::string& other : word.confusingImages) EXPECT_TRUE(words.Find(other)) << other;
    }
  }
  using Analysis = FirstSoundAnalysis::AnalysisType;
  EXPECT_GE(words.firstSoundAnalysis().GetValidPhonemeKeys(Analysis::ImageAndAudio).size(), 12u);
  EXPECT_EQ(words.gPCGrouping().GenerateDecoys(GPCText::Parse("sh-sh/oo-o3"), 5).size(), 5u);
}

TEST_F(ContentTest, IsWrittenAsItWasRead) {
  const JSONNode curriculum = Read("curriculum/curriculum.json"), written = Curriculum(curriculum).ToJSON();
  ExpectWithin(curriculum, written, "curriculum");
  EXPECT_EQ(Curriculum(written).ToJSON(), written);

  const JSONNode file = Read("words/words.json");
  const JSONNode sections =
      JSONNode::Object()
          .Set("words", file["words"])
          .Set("gpc_grouping", ContentRecord::ToJSON(words.gPCGrouping()))
          .Set("first_sound_analysis", ContentRecord::ToJSON(words.firstSoundAnalysis()));
  for (const char* section : {"gpc_grouping", "first_sound_analysis"}) {
    ExpectWithin(file[section], sections[section], section);
  }
  const GameWordsDirectory again(sections);
  EXPECT_EQ(ContentRecord::ToJSON(again.gPCGrouping()), sections["gpc_grouping"]);
  EXPECT_EQ(ContentRecord::ToJSON(again.firstSoundAnalysis()), sections["first_sound_analysis"]);
}

TEST_F(ContentTest, EveryLessonCanBePlayed) {
  const Curriculum curriculum{Read("curriculum/curriculum.json")};
  for (int level = 0; level < curriculum.levelCount(); ++level) {
    for (int lesson = 0; lesson < std::min(curriculum.GetLevel(level).lessonCount(), 20); ++lesson) {
      const std::string place = LessonStamp{level, lesson, 0}.ToStringOneBasedIndex() + ": ";
      const Lesson played = curriculum.GetLesson(level, lesson);
      EXPECT_GE(played.stepCount(), 4) << place;
      for (const LessonStep& step : played.steps) Check(step, place);
    }
  }
}

}  // namespace TandrelDatabase
