#include <filesystem>
#include <regex>

#include "engine/data/Format.h"
#include "engine/device/Content.h"
#include "engine/device/ContentTable.h"
#include "engine/device/Files.h"
#include "foundation/collections/ListExtensions.h"
#include "foundation/json/ContentRecord.h"
#include "lessons/flow/LessonsLoader.h"
#include "literacy/curriculum/Curriculum.h"
#include "literacy/curriculum/RandomizedLevel.h"
#include "literacy/phonics/Neighbours.h"
#include "literacy/phonics/PhonicsUtility.h"
#include "literacy/test/Taught.h"
#include "literacy/words/Words.h"
#include "minigame/Rounds.h"
#include "minigame/models/rounds/SpellingMinigameContentPostProcessor.h"
#include "minigame/steps/LessonStep.h"
#include "minigame/test/MinigameTest.h"

namespace TandrelDatabase {

/// Checks what the app itself plays with. Whatever a file has that doesn't read is in the log.
class ContentTest : public Tandrel::MinigameTest {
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

  static bool IsRecorded(const std::string& key) {
    return !ContentTable::Current().FileAt(key + ".en-GB", ".ogg").empty();
  }

  /// Visits the lessons in the order they are played. Those made by chance take each choice in turn.
  static void ForEachLesson(const std::function<void(const Level&, const Lesson&)>& visit) {
    RandomizedLevel::Subscribe([](int, const RandomizedLesson& lesson, int use) {
      std::vector<int> choices = lesson.selectionSizes();
      for (int& choice : choices) choice = use % std::max(choice, 1);
      return choices;
    });
    const Curriculum curriculum{Read("curriculum/curriculum.json")};
    for (int level = 0; level < curriculum.levelCount(); ++level) {
      for (int lesson = 0; lesson < std::min(curriculum.GetLevel(level).lessonCount(), 20); ++lesson) {
        SCOPED_TRACE(Format("level {0}, lesson {1}", level + 1, lesson + 1));
        visit(curriculum.GetLevel(level), curriculum.GetLesson(level, lesson));
      }
    }
  }

  GameWords WordsOf(const GameWordsContent& game) const {
    if (!game.maxLetterCount) return words.Search(GameWordsQuery());
    return words.Search(
        {{game.mainPhonemeKeySet, game.mainLetterSet, game.fillerPhonemeKeySet, game.fillerLetterSet},
         LengthLimitParameter::LimitByLetterCount(game.minLetterCount, game.maxLetterCount)});
  }

  static std::string SceneOf(const LessonStep& step) {
    return Tandrel::Lessons::lessonsSceneDirectory->GetSceneName(step);
  }

  /// Whether the step's game takes only words that have a picture.
  bool ShowsPictures(const LessonStep& step) {
    const auto [known, isNew] = _showsPictures.emplace(SceneOf(step), false);
    if (isNew) {
      Play(known->first);
      const auto populator = FindAny<Tandrel::GameWordsPopulator>();
      known->second = populator && populator->searchParameter.hasImage;
    }
    return known->second;
  }

  GameWords AskedFor(const LessonStep& step) {
    const auto* content = std::get_if<GameWordsContent>(&step.As<MinigameLessonStep>()->literacyContent);
    GameWords asked = content ? WordsOf(*content) : GameWords();
    if (ShowsPictures(step)) std::erase_if(asked, [](const GameWord* word) { return !word->hasImage; });
    return asked;
  }

  /// Opens the step's game as a lesson does, and takes so many rounds from it, or all that it has.
  Tandrel::MinigameElementSet Deal(const LessonStep& step, int count) {
    using namespace Tandrel;
    OpenInLesson(SceneOf(step), step);
    const auto provider =
        game ? MinigameBehaviour::Get(game->scene().handle())->GetModel<MinigameContentProviderBase>()
             : nullptr;
    if (!provider) return {};
    provider->roundIndex(0);
    MinigameElementSet rounds;
    while (int(rounds.size()) < count && !provider->isOutOfRounds()) {
      RunUntil([&] { return !provider->isWaitingForRound(); });
      const std::optional<RoundElements> round = provider->GetNextRoundElements();
      if (!round) break;
      rounds.push_back(*round);
    }
    return rounds;
  }

  const GameWordsDirectory& words = Words();

 private:
  std::map<std::string, bool> _showsPictures;
};

TEST_F(ContentTest, WordsAreSpeltHeardAndShown) {
  for (const char* file : {"words/words.json", "words/nonsense.json"}) {
    const GameWordsDirectory directory(Read(file));
    for (const GameWord& word : directory.words()) {
      EXPECT_EQ(word.pronunciation.text(), word.key);
      EXPECT_FALSE(SoundsOf(word.pronunciation).Has(PhonemeKey::MISSING)) << word.key;
      EXPECT_TRUE(word.hasAudio && IsRecorded("wordaudios." + word.key + ".1")) << word.key;
      EXPECT_EQ(bool(PictureOf(word)), word.hasImage) << word.key;
      for (const std::string& key : word.confusingImages) {
        const GameWord* other = words.Find(key);
        EXPECT_TRUE(other && Contains(other->confusingImages, word.key)) << word.key << " and " << key;
      }
    }
  }
  EXPECT_EQ(words.gPCGrouping().GenerateDecoys(GPCText::Parse("sh-sh/oo-o3"), 5).size(), 5u);
}

TEST_F(ContentTest, EverySoundThatBeginsWordsHasFourPictures) {
  using enum PhonemeKey;
  const auto pictured =
      words.firstSoundAnalysis().GetValidPhonemeKeys(FirstSoundAnalysis::AnalysisType::ImageAndAudio);
  // DH begins only words like "this", which no picture shows.
  for (const PhonemeKey sound :
       {A1, E1, I1, O1, U1, B, C, CH, D, F, G, H, J, L, M, N, P, Q, R, S, SH, T, TH, V, W, Y, Z})
    EXPECT_TRUE(Contains(pictured, sound)) << ToText(sound);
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

TEST_F(ContentTest, NoTwoWordsSoundAlike) {
  std::map<PhonemeSequence, std::string> heard;
  for (const GameWord& word : words.words()) {
    PhonemeSequence sounds = PhonicsUtility::GetSounds(word.pronunciation);
    std::erase(sounds, PhonemeKey::NONE);
    EXPECT_EQ(heard.emplace(sounds, word.key).first->second, word.key);
  }
}

TEST_F(ContentTest, EveryLessonHasAStoryThatIsRecorded) {
  ForEachLesson([&](const Level&, const Lesson& lesson) {
    EXPECT_GE(lesson.stepCount(), 4);
    EXPECT_LE(lesson.stepCount(), 7);
    EXPECT_FALSE(lesson.steps[0].GetAssetKeySet().empty());
    for (const LessonStep& step : lesson.steps) {
      for (const AssetKey& key : step.GetAssetKeySet())
        EXPECT_TRUE(IsRecorded(key.ToString())) << key.ToString();
    }
  });
}

TEST_F(ContentTest, EveryLineThatTheCodeNamesIsRecorded) {
  const std::regex key(R"key("([a-z-]+\.[a-z0-9-]+\.\d+)(\.en-GB)?")key"),
      isExample("/test/|Test\\.cpp$|\\.md$");
  int named = 0;
  for (const auto& file : std::filesystem::recursive_directory_iterator(ContentFile(WAY_TO_SOURCES))) {
    const std::string path = file.path().lexically_relative(ContentFile(WAY_TO_SOURCES));
    if (!file.is_regular_file() || std::regex_search(path, isExample)) continue;
    for (const std::string& line : Split(ReadFile(file.path()), "\n")) {
      if (line.find('"') == std::string::npos || line.find("///") != std::string::npos) continue;
      for (std::sregex_iterator found(line.begin(), line.end(), key), end; found != end; ++found, ++named)
        EXPECT_TRUE(IsRecorded((*found)[1])) << (*found)[1] << " in " << path;
    }
  }
  EXPECT_GT(named, 0);
}

TEST_F(ContentTest, EveryStepHasASceneThatPlaysIt) {
  using namespace Tandrel::Lessons;
  std::set<std::string> scenes;
  ForEachLesson([&](const Level&, const Lesson& lesson) {
    for (const auto& step : lesson.steps) scenes.insert(SceneOf(step));
  });
  for (const std::string& name : scenes) {
    EXPECT_TRUE(SceneEntry::Find(name) && Play(name) && lessonStepVariable->value()) << name;
  }
}

TEST_F(ContentTest, NothingIsAskedForBeforeItIsTaught) {
  Taught taught;
  const auto check = [&](const LiteracyContent& content, int level) {
    if (const auto* game = std::get_if<LettersContent>(&content)) taught.ExpectKnown(game->set);
    if (const auto* game = std::get_if<LumaglyphCharactersContent>(&content)) taught.ExpectKnown(game->set);
    const auto* game = std::get_if<GameWordsContent>(&content);
    if (!game) return;
    taught.ExpectKnown(LetterKeyFlags(game->mainLetterSet) | game->fillerLetterSet);
    taught.ExpectKnown(PhonemeKeyFlags(game->mainPhonemeKeySet) | game->fillerPhonemeKeySet);
    for (const GameWord* word : WordsOf(*game)) {
      EXPECT_LE(word->difficultyLevel, level) << word->key;
      for (const GPC& piece : word->pronunciation) EXPECT_TRUE(taught.CanRead(piece)) << word->key;
    }
  };
  ForEachLesson([&](const Level& level, const Lesson& lesson) {
    if (level.type() != Level::Type::Scripted) {
      for (const GameWord& word : words.words()) taught.ExpectKnown(SoundsOf(word.pronunciation));
      return;
    }
    for (const LessonStep& step : lesson.steps) {
      SCOPED_TRACE(step.selectionString());
      if (const auto* story = step.As<NarrativeLessonStep>()) taught.Learn(story->selection);
      if (const auto* game = step.As<MinigameLessonStep>()) check(game->literacyContent, level.levelNumber());
    }
  });
  EXPECT_EQ(taught.letters, LetterKeyFlags(LetterKeyUtility::Keys()));
}

TEST_F(ContentTest, ANewSpellingIsPractisedInItsLesson) {
  Taught taught;
  ForEachLesson([&](const Level&, const Lesson& lesson) {
    const Taught before = taught;
    std::map<GPC, std::set<std::string>> wordsWith;
    LetterKeyFlags danced;
    for (const LessonStep& step : lesson.steps) {
      if (const auto* story = step.As<NarrativeLessonStep>()) taught.Learn(story->selection);
      const auto* game = step.As<MinigameLessonStep>();
      if (!game) continue;
      if (const auto* letters = std::get_if<LettersContent>(&game->literacyContent))
        danced = danced | LetterKeyFlags(letters->set);
      for (const GameWord* word : AskedFor(step)) {
        for (const GPC& piece : word->pronunciation) wordsWith[piece].insert(word->key);
      }
    }
    for (const GPC& piece : taught.spellings) {
      if (before.CanRead(piece) || piece.phoneme == PhonemeKey::NONE) continue;
      const LetterKey letter = LetterKeyUtility::GetLetterKeyForChar(piece.grapheme[0]);
      const bool isDanced = !before.letters.Has(letter) && danced.Has(letter);
      EXPECT_TRUE(isDanced || wordsWith[piece].size() >= 2) << piece.grapheme;
    }
  });
}

TEST_F(ContentTest, ALevelsSpellingsComeBackInItsPractice) {
  Taught taught;
  std::map<int, std::set<GPC>> unpractised;
  ForEachLesson([&](const Level& level, const Lesson& lesson) {
    std::set<GPC>& left = unpractised[level.levelNumber()];
    for (const LessonStep& step : lesson.steps) {
      const Taught before = taught;
      if (const auto* story = step.As<NarrativeLessonStep>()) taught.Learn(story->selection);
      for (const GPC& piece : taught.spellings) {
        if (!before.CanRead(piece) && piece.phoneme != PhonemeKey::NONE) left.insert(piece);
      }
      const auto* game = step.As<MinigameLessonStep>();
      if (!game || !lesson.shouldUseDelayedLumaglyph) continue;
      for (const GameWord* word : AskedFor(step)) {
        for (const GPC& piece : word->pronunciation) left.erase(piece);
      }
    }
  });
  for (const auto& [level, left] : unpractised) {
    for (const GPC& piece : left) ADD_FAILURE() << piece.grapheme << " of level " << level;
  }
}

TEST_F(ContentTest, NoLessonPlaysAGameInTwoForms) {
  ForEachLesson([&](const Level& level, const Lesson& lesson) {
    std::string last;
    std::set<std::string> played;
    for (const LessonStep& step : lesson.steps) {
      if (step.As<NarrativeLessonStep>()) continue;
      std::string game = step.selectionString();
      for (const char* family : {"FingerDance", "Fishing", "Pinball", "Snap"}) {
        if (game.ends_with(family)) game = family;
      }
      // A lesson made by chance has all three word games, so there only neighbours must differ.
      EXPECT_TRUE(level.type() == Level::Type::Scripted ? played.insert(game).second : game != last) << game;
      last = game;
    }
  });
}

TEST_F(ContentTest, NoWrongAnswerIsSpeltInAWayThatIsNotTaught) {
  using namespace Tandrel;
  const Ref<Scene> scene = app.scenes.Create("Game");
  scene->Add<MinigameBehaviour>();
  const auto populator = Rounds::Words(*scene, {.decoys = 3});
  const auto provider = populator->Get<MinigameContentProviderBase>();
  SpellingMinigameContentPostProcessor spelling;
  Taught taught;
  const auto check = [&](const RoundElements& round) {
    const GameElementSet& decoys = round.targets[0].decoys;
    EXPECT_GE(decoys.size(), 2u) << round.targets[0].target->ToString();
    for (const GameElementRef& decoy : decoys) {
      for (const GPC& piece : decoy->gPCText) EXPECT_TRUE(taught.CanRead(piece)) << decoy->ToString();
    }
  };
  ForEachLesson([&](const Level& level, const Lesson& lesson) {
    if (level.type() != Level::Type::Scripted) return;
    for (const TandrelDatabase::LessonStep& step : lesson.steps) {
      if (const auto* story = step.As<NarrativeLessonStep>()) taught.Learn(story->selection);
      const auto* game = step.As<MinigameLessonStep>();
      if (!game || game->literacyContent.type() != LiteracyContentType::GameWords) continue;
      populator->query.emplace().LoadContents(game->literacyContent);
      Await(populator->LoadAsync());
      for (int left = 8; left > 0; --left) {
        const RoundElements round = provider->GetNextRoundElements().value();
        check(round);
        for (const GameElementRef& decoy : round.targets[0].decoys)
          EXPECT_LE(words[decoy->gPCText.text()].difficultyLevel, level.levelNumber()) << decoy->ToString();
        check(spelling.ProcessRoundElements(round));
      }
    }
  });
}

TEST_F(ContentTest, EveryVowelGroupThatIsTaughtCanBeAWrongPiece) {
  Taught taught;
  ForEachLesson([&](const Level&, const Lesson& lesson) {
    for (const LessonStep& step : lesson.steps) {
      if (const auto* story = step.As<NarrativeLessonStep>()) taught.Learn(story->selection);
    }
  });
  const JSONNode groups = Read("words/words.json")["gpc_grouping"]["directory"];
  for (const GPC& piece : taught.spellings) {
    if (piece.graphemeLength() < 2 || !PhonicsUtility::IsVowel(piece.phoneme)) continue;
    EXPECT_TRUE(groups[std::to_string(piece.graphemeLength())][piece.gPCString()].isNumber())
        << piece.grapheme;
  }
}

TEST_F(ContentTest, EveryWordThatIsAskedForHasThreeDecoys) {
  ForEachLesson([&](const Level&, const Lesson& lesson) {
    for (const LessonStep& step : lesson.steps) {
      const auto* game = step.As<MinigameLessonStep>();
      if (!game || game->literacyContent.type() != LiteracyContentType::GameWords) continue;
      SCOPED_TRACE(step.selectionString());
      const GameWords asked = AskedFor(step);
      const bool showsPictures = ShowsPictures(step);
      EXPECT_GE(asked.size(), 4u);
      for (const GameWord* target : asked) {
        const auto isDecoy = [&](const GameWord* word) {
          return word != target && !(showsPictures && Contains(target->confusingImages, word->key));
        };
        EXPECT_GE(std::ranges::count_if(asked, isDecoy), 3) << target->key;
      }
    }
  });
}

TEST_F(ContentTest, EveryStepGetsRoundsFromItsOwnGame) {
  using namespace Tandrel;
  constexpr int roundCount = 8;
  std::set<std::string> dealt;
  ForEachLesson([&](const Level&, const Lesson& lesson) {
    for (const TandrelDatabase::LessonStep& step : lesson.steps) {
      const auto* reading = step.As<MinigameLessonStep>();
      const auto* narrated = step.As<NarrativeMinigameLessonStep>();
      if ((!reading && !narrated) || !dealt.insert(ContentRecord::ToJSON(step).ToJSONText()).second) continue;
      SCOPED_TRACE(SceneOf(step));
      const MinigameElementSet rounds = Deal(step, roundCount);
      EXPECT_GE(int(rounds.size()), narrated ? 1 : roundCount);
      if (narrated) continue;

      std::set<std::string> asked;
      bool areWords = false;
      for (const RoundElements& round : rounds) {
        for (const Target& target : round.targets) {
          asked.insert(target.target->ToString() + ToText(target.target->phonemeKey));
          areWords |= target.target->difficultyLevel > 0;
        }
      }
      EXPECT_GE(asked.size(), areWords ? 4u : 2u) << "The game has too little to ask for";
    }
  });
}

TEST_F(ContentTest, MostWrongWordsDifferInOneSound) {
  using namespace Tandrel;
  int decoys = 0, neighbours = 0;
  ForEachLesson([&](const Level& level, const Lesson& lesson) {
    for (const TandrelDatabase::LessonStep& step : lesson.steps) {
      if (level.type() != Level::Type::Scripted || SceneOf(step) != "Pinball") continue;
      for (const RoundElements& round : Deal(step, 8)) {
        for (const GameElementRef& decoy : round.targets[0].decoys) {
          ++decoys;
          neighbours += AreNeighbours(decoy->gPCText, round.targets[0].target->gPCText);
        }
      }
    }
  });
  EXPECT_GT(neighbours, decoys / 2);
}

TEST_F(ContentTest, ANewEffectIsMadeAlone) {
  const std::string scores = folder.path + "/scores", made = folder.path + "/made";
  std::filesystem::create_directory(scores);
  const auto add = [&](const std::string& name) {
    WriteFile(scores + "/" + name + ".json", "{\"" + name + R"(": {"glide": [900, 500], "seconds": 0.07}})");
    const std::string make =
        Format("'{0}' '{1}' '{2}' > /dev/null", ContentFile("make-effects"), made, scores);
    EXPECT_EQ(std::system(make.c_str()), 0);
    return std::filesystem::last_write_time(made + "/first.ogg");
  };
  const auto firstMade = add("first");
  EXPECT_TRUE(add("second") == firstMade);
  EXPECT_TRUE(FileExists(made + "/second.ogg"));
}

TEST_F(ContentTest, ARespellingRemakesItsLinesAndAnUnknownSoundStopsTheBuild) {
  namespace fs = std::filesystem;
  const std::string phrases = folder.path + "/phrases", made = folder.path + "/made";
  fs::create_directories(phrases + "/voice");
  const auto make = [&](const std::string& line, const std::string& respellings) {
    WriteFile(phrases + "/lines.json", R"({"kept": "Hello.", "line": ")" + line + "\"}");
    WriteFile(phrases + "/voice/respellings.json", respellings);
    const std::string command =
        Format("'{0}' '{1}' '{2}' > /dev/null 2>&1", ContentFile("make-recordings"), made, phrases);
    return std::system(command.c_str()) == 0;
  };
  WriteFile(phrases + "/voice/stresses.json", "{}");
  WriteFile(phrases + "/voice/sounds.json",
            R"({"ofWords": {"r": "r", "o2": "@_U", "a2": "eI"}, "ofPhrases": {"s": "s"}})");

  ASSERT_TRUE(make("Row to [[s]].", "{}"));
  const auto kept = fs::last_write_time(made + "/kept.ogg"), line = fs::last_write_time(made + "/line.ogg");
  ASSERT_TRUE(make("Row to [[s]].", R"({"row": "{r o2}"})"));
  EXPECT_TRUE(fs::last_write_time(made + "/kept.ogg") == kept);
  EXPECT_TRUE(fs::last_write_time(made + "/line.ogg") > line);
  for (const char* unknown : {"[[x]]", "{r o9}", "{r a2}"}) EXPECT_FALSE(make(unknown, "{}")) << unknown;
}

}  // namespace TandrelDatabase
