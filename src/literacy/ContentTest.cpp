#include <filesystem>
#include <ranges>
#include <regex>

#include "engine/data/Crypto.h"
#include "engine/data/Format.h"
#include "engine/device/Content.h"
#include "engine/device/ContentTable.h"
#include "engine/device/Files.h"
#include "foundation/collections/ListExtensions.h"
#include "foundation/json/ContentRecord.h"
#include "lessons/flow/LessonsLoader.h"
#include "literacy/curriculum/Curriculum.h"
#include "literacy/curriculum/RandomizedLevel.h"
#include "literacy/curriculum/Taught.h"
#include "literacy/phonics/Neighbours.h"
#include "literacy/phonics/PhonicsUtility.h"
#include "literacy/words/Words.h"
#include "minigame/Rounds.h"
#include "minigame/models/rounds/SpellingMinigameContentPostProcessor.h"
#include "minigame/steps/LessonStep.h"
#include "minigame/test/MinigameTest.h"
#include "progress/CurriculumSources.h"
#include "progress/LessonPosition.h"

namespace TandrelDatabase {

/// Checks what the app itself plays with. Whatever a file has that doesn't read is in the log.
class ContentTest : public Tandrel::MinigameTest {
 protected:
  ContentTest() {
    Await(Tandrel::curriculumContent->LoadAsync());
    if (!Tandrel::curriculumContent->curriculum()) {
      TakeErrors();
      throw InvalidDataError(Join(log, "\n"));
    }
    graduate = Taught::Before(curriculum(), {curriculum().levelCount()});
  }
  ~ContentTest() override { EXPECT_EQ(log, std::vector<std::string>()); }

  static JSONNode Read(const std::string& file) { return JSONNode::Parse(ReadFile(ContentFile(file))); }

  /// What is written holds all that the file says.
  static void ExpectWithin(const JSONNode& file, const JSONNode& written, const std::string& place) {
    if (file.isObject()) {
      for (const auto& [name, member] : file.members())
        ExpectWithin(member, written[name], place + "." + name);
    } else if (file.isArray()) {
      ASSERT_EQ(file.elements().size(), written.elements().size()) << place;
      for (size_t i = 0; i < file.elements().size(); ++i)
        ExpectWithin(file[i], written[i], place + "[" + std::to_string(i) + "]");
    } else {
      EXPECT_TRUE(file == written) << place << " isn't read as it stands";
    }
  }

  static bool IsRecorded(const std::string& key) {
    return !ContentTable::Current().FileAt(key + ".en-GB", ".ogg").empty();
  }

  static const Curriculum& curriculum() { return *Tandrel::curriculumContent->curriculum(); }

  /// Visits the lessons in the order they are played. Randomized ones take each choice in turn.
  static void ForEachLesson(const std::function<void(const Level&, const Lesson&)>& visit) {
    using namespace TandrelBackend::LessonPosition;
    RandomizedLevel::Subscribe([](int, const RandomizedLesson& lesson, int use) {
      std::vector<int> choices = lesson.selectionSizes();
      for (int& choice : choices) choice = use % std::max(choice, 1);
      return choices;
    });
    for (int level = 0; level < curriculum().levelCount(); ++level) {
      for (int lesson = 0; lesson < std::min(curriculum().GetLevel(level).lessonCount(), 20); ++lesson) {
        SCOPED_TRACE(Format("level {0}, lesson {1}", level + 1, lesson + 1));
        levelIndex->value(level);
        lessonIndex->value(lesson);
        visit(curriculum().GetLevel(level), curriculum().GetLesson(level, lesson));
      }
    }
  }

  /// Visits the lesson's steps, each with the learner standing at it and `taught` holding what came before.
  void ForEachStep(const Lesson& lesson, const std::function<void(const LessonStep&)>& visit) {
    using namespace TandrelBackend::LessonPosition;
    for (int index = 0; index < lesson.stepCount(); ++index) {
      const LessonStep& step = lesson.steps[index];
      SCOPED_TRACE(SceneOf(step));
      stepIndex->value(index);
      taught.levelNumber = std::min(*levelIndex + 1, graduate.levelNumber);
      visit(step);
      if (const auto* story = step.As<NarrativeLessonStep>()) taught.Learn(story->selection);
    }
  }
  void ForEachStep(const std::function<void(const LessonStep&)>& visit) {
    ForEachLesson([&](const Level&, const Lesson& lesson) { ForEachStep(lesson, visit); });
  }

  void ExpectTaught(LetterKeyFlags used) const {
    EXPECT_TRUE(used.IsWithin(taught.letters)) << used.ToString();
  }
  void ExpectTaught(PhonemeKeyFlags used) const {
    EXPECT_TRUE(used.IsWithin(taught.sounds)) << used.ToString();
  }
  void ExpectTaught(LetterKey letter) const { ExpectTaught(LetterKeyFlags{letter}); }
  void ExpectTaught(PhonemeKey sound) const { ExpectTaught(PhonemeKeyFlags{sound}); }
  void ExpectTaught(const GPCText& text) const {
    EXPECT_TRUE(taught.CanSoundOut(text) || taught.words.contains(ToLower(text.text()))) << text.ToString();
  }
  template <class Element>
  void ExpectTaught(const NarrativeMinigame::Content<Element>& round) const {
    ExpectTaught(round.target.element);
    for (const auto& decoy : round.decoys) ExpectTaught(decoy.element);
  }
  void ExpectTaught(const NarrativeMinigame::GPCSequence& round) const {
    std::vector<GPC> word;
    for (const auto& piece : round.subContents) {
      word.push_back(piece.target.element);
      for (const auto& decoy : piece.decoys) ExpectTaught(GPCText(decoy.element));
    }
    ExpectTaught(GPCText(word));
  }
  /// The round's word, its written decoys and the wrong pieces with which it may be spelt.
  void ExpectTaught(const Tandrel::RoundElements& round) const {
    for (const Tandrel::Target& target : round.targets) {
      ExpectTaught(target.target->gPCText);
      EXPECT_LE(target.target->difficultyLevel, taught.levelNumber) << target.target->ToString();
      for (const Tandrel::GameElementRef& decoy : target.decoys) {
        ExpectTaught(decoy->gPCText);
        if (const GameWord* word = words.Find(decoy->gPCText.text()))
          EXPECT_TRUE(taught.CanRead(*word)) << word->key;
      }
    }
    for (const auto& piece :
         Tandrel::SpellingMinigameContentPostProcessor().ProcessRoundElements(round).targets) {
      for (const Tandrel::GameElementRef& decoy : piece.decoys) ExpectTaught(decoy->gPCText);
    }
  }

  /// Empty for a round that asks for a letter or a sound.
  template <class Element>
  static std::string WordOf(const NarrativeMinigame::Content<Element>& round) {
    if constexpr (std::is_same_v<Element, GPCText>) return round.target.element.text();
    return {};
  }
  static std::string WordOf(const NarrativeMinigame::GPCSequence& round) {
    std::string word;
    for (const auto& piece : round.subContents) word += piece.target.element.grapheme;
    return word;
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

  struct GameFacts {
    bool showsPictures = false;  ///< It takes only words that have a picture.
    bool hasTutorial = false;
  };

  const GameFacts& GameOf(const LessonStep& step) {
    const auto [known, isNew] = _games.emplace(SceneOf(step), GameFacts());
    if (isNew && Play(known->first)) {
      const auto populator = FindAny<Tandrel::GameWordsPopulator>();
      known->second = {populator && populator->searchParameter.hasImage,
                       FindAny<Tandrel::MinigameInfo>()->hasOnBoarding};
    }
    return known->second;
  }

  /// None for a step that is no word game.
  GameWords AskedFor(const LessonStep& step) {
    const auto* game = step.As<MinigameLessonStep>();
    const auto* content = game ? std::get_if<GameWordsContent>(&game->literacyContent) : nullptr;
    GameWords asked = content ? WordsOf(*content) : GameWords();
    std::erase_if(asked, [&](const GameWord* word) {
      return !taught.CanRead(*word) || (GameOf(step).showsPictures && !word->hasImage);
    });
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
  Taught taught, graduate;

 private:
  std::map<std::string, GameFacts> _games;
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
    EXPECT_LE(lesson.stepCount(), 12);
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
  ForEachLesson([&](const Level& level, const Lesson& lesson) {
    if (level.type() != Level::Type::Scripted) return;
    ForEachStep(lesson, [&](const LessonStep& step) {
      if (const auto* story = step.As<NarrativeLessonStep>()) {
        const GPCText& shown = story->selection.gPCText;
        ExpectTaught(LettersOf(shown));
        const bool isCommonWord = story->contents.at(0).audioKey.keySet == "common";
        if (!IsSpelling(shown) && !isCommonWord) ExpectTaught(shown);
      } else if (const auto* narrated = step.As<NarrativeMinigameLessonStep>()) {
        std::visit(
            [&](const auto& rounds) {
              for (const auto& round : rounds) ExpectTaught(round);
            },
            narrated->contents);
      } else if (const auto* game = step.As<MinigameLessonStep>()) {
        const LiteracyContent& content = game->literacyContent;
        if (const auto* letters = std::get_if<LettersContent>(&content))
          ExpectTaught(LetterKeyFlags(letters->set));
        if (const auto* sounds = std::get_if<LumaglyphCharactersContent>(&content))
          ExpectTaught(PhonemeKeyFlags(sounds->set));
      }
    });
  });
  EXPECT_EQ(graduate.letters, LetterKeyFlags(LetterKeyUtility::Keys()));
  EXPECT_EQ(graduate.sounds | PhonemeKeyFlags{PhonemeKey::K}, PhonemeKeyFlags(PhonemeKeyUtility::Keys()));
}

TEST_F(ContentTest, ALessonThatGoodReadersSkipTeachesNothingAndTheOthersSayWhatTheirGamesAskFor) {
  ForEachLesson([&](const Level& level, const Lesson& lesson) {
    const Taught before = taught;
    ForEachStep(lesson, [&](const LessonStep& step) {
      const auto* game = step.As<MinigameLessonStep>();
      EXPECT_TRUE(!game || game->literacyContent.type() != LiteracyContentType::Undefined)
          << "has no literacy_content";
    });
    // A child who reads well leaves the level after its last required lesson.
    const int lastLesson = *TandrelBackend::LessonPosition::lessonIndex - 1;
    if (level.type() != Level::Type::Scripted || !level.HasFinishedRequiredLessons(lastLesson)) return;
    for (const GPC& piece : taught.spellings)
      EXPECT_TRUE(before.spellings.contains(piece))
          << piece.grapheme << " is taught after the required lessons";
    for (const std::string& word : taught.words)
      EXPECT_TRUE(before.words.contains(word)) << word << " is taught after the required lessons";
  });
}

TEST_F(ContentTest, AGraduateIsAskedForEveryWordThatHasBeenTaughtAndForNoOther) {
  taught = graduate;
  std::set<std::string> readable, asked;
  for (const GameWord& word : words.words()) {
    EXPECT_EQ(graduate.CanRead(word), word.difficultyLevel <= graduate.levelNumber)
        << word.key << " has a spelling that no lesson teaches, so it belongs to level 8";
    if (graduate.CanRead(word)) readable.insert(word.key);
  }
  TandrelBackend::LessonPosition::levelIndex->value(curriculum().levelCount() - 1);
  const MinigameLessonStep anyWords{.minigameSelection = MinigameSelection::Pinball,
                                    .literacyContent = GameWordsContent()};
  for (const Tandrel::RoundElements& round : Deal(anyWords, int(words.words().size()))) {
    ExpectTaught(round);
    asked.insert(round.targets[0].target->gPCText.text());
  }
  std::vector<std::string> odd;
  std::ranges::set_symmetric_difference(asked, readable, std::back_inserter(odd));
  EXPECT_EQ(odd, std::vector<std::string>()) << "can be read and aren't asked for, or the reverse";
}

TEST_F(ContentTest, AGraduateReadsNinetyOfTheHundredCommonestWords) {
  const std::vector<std::string> commonest = Split(
      "the and a to said in he i of it was you they on she is for at his but that with all we can are up had "
      "my her what there out this have went be like some so not then were go little as no mum one them do me "
      "down dad big when it's see looked very look don't come will into back from children him mr get just "
      "now came oh about got their people your put could house old too by day made time i'm if help mrs "
      "called here off asked saw make an",
      " ");
  const auto isMet = [&](const std::string& key) {
    const GameWord* word = words.Find(key);
    return graduate.words.contains(key) || (word && graduate.CanRead(*word));
  };
  EXPECT_GE(std::ranges::count_if(commonest, isMet), 90);
}

TEST_F(ContentTest, ANewSpellingIsPractisedInItsLessonAndFromLevelFourOnInTheNext) {
  std::set<GPC> toComeBack;
  ForEachLesson([&](const Level& level, const Lesson& lesson) {
    const Taught before = taught;
    std::map<GPC, std::set<std::string>> wordsWith;
    PhonemeKeyFlags heard;
    ForEachStep(lesson, [&](const LessonStep& step) {
      const auto* game = step.As<MinigameLessonStep>();
      if (const auto* sounds =
              game ? std::get_if<LumaglyphCharactersContent>(&game->literacyContent) : nullptr)
        heard = heard | sounds->set;
      for (const GameWord* word : AskedFor(step)) {
        for (const GPC& piece : word->pronunciation) wordsWith[piece].insert(word->key);
      }
    });
    for (const GPC& piece : std::exchange(toComeBack, {}))
      EXPECT_TRUE(wordsWith.contains(piece)) << piece.grapheme << " of the lesson before doesn't come back";
    for (const GPC& piece : taught.spellings) {
      if (before.spellings.contains(piece) || piece.phoneme == PhonemeKey::NONE) continue;
      // The first lessons have no words to read yet.
      EXPECT_TRUE(wordsWith.empty() ? heard.Has(piece.phoneme) : wordsWith[piece].size() >= 2)
          << piece.grapheme;
      if (level.levelNumber() >= 4) toComeBack.insert(piece);
    }
  });
}

TEST_F(ContentTest, ALevelsSpellingsComeBackInItsPractice) {
  std::map<int, std::set<GPC>> unpractised;
  ForEachLesson([&](const Level& level, const Lesson& lesson) {
    std::set<GPC>& left = unpractised[level.levelNumber()];
    const Taught before = taught;
    ForEachStep(lesson, [&](const LessonStep& step) {
      if (!lesson.shouldUseDelayedLumaglyph) return;
      for (const GameWord* word : AskedFor(step)) {
        for (const GPC& piece : word->pronunciation) left.erase(piece);
      }
    });
    std::ranges::set_difference(taught.spellings, before.spellings, std::inserter(left, left.end()));
  });
  for (const auto& [level, left] : unpractised) {
    for (const GPC& piece : left) ADD_FAILURE() << piece.grapheme << " of level " << level;
  }
}

TEST_F(ContentTest, ACommonWordIsAskedForInThreeLaterLessons) {
  std::map<std::string, int> lessonsWith;
  ForEachLesson([&](const Level& level, const Lesson& lesson) {
    std::set<std::string> asked, shown;
    for (const LessonStep& step : lesson.steps) {
      if (const auto* narrated = step.As<NarrativeMinigameLessonStep>()) {
        std::visit(
            [&](const auto& rounds) {
              for (const auto& round : rounds) asked.insert(WordOf(round));
            },
            narrated->contents);
      } else if (const auto* story = step.As<NarrativeLessonStep>()) {
        const bool isCommonWord = !story->contents.empty() && story->contents[0].audioKey.keySet == "common";
        if (isCommonWord && level.levelNumber() < 7) shown.insert(story->selection.gPCText.text());
      }
    }
    for (auto& [word, count] : lessonsWith) count += asked.contains(word);
    for (const std::string& word : shown) lessonsWith.emplace(word, 0);
  });
  EXPECT_FALSE(lessonsWith.empty());
  for (const auto& [word, count] : lessonsWith) EXPECT_GE(count, 3) << word;
}

TEST_F(ContentTest, ConsonantsSideBySideAtAWordsEndAreReadAndSpelt) {
  using enum MinigameSelection;
  const auto endingOf = [](const GameWord& word) -> std::string {
    const GPCText& text = word.pronunciation;
    const auto isConsonant = [&](size_t fromEnd) {
      const PhonemeKey sound = text[text.count() - fromEnd].phoneme;
      return sound != PhonemeKey::NONE && !PhonicsUtility::IsVowel(sound);
    };
    if (text.count() < 4 || !isConsonant(1) || !isConsonant(2)) return {};
    return text[text.count() - 2].grapheme + text[text.count() - 1].grapheme;
  };
  std::map<std::string, std::set<std::string>> read, spelt;
  ForEachLesson([&](const Level& level, const Lesson& lesson) {
    const bool isRequired = !level.HasFinishedRequiredLessons(lesson.lessonNumber - 2);
    ForEachStep(lesson, [&](const LessonStep& step) {
      if (level.levelNumber() != 6 || !isRequired || !step.As<MinigameLessonStep>()) return;
      const bool isSpelling = Contains(std::vector{WordBuilder, LumaglyphBuilder, LetterQuest, LetterFishing},
                                       step.As<MinigameLessonStep>()->minigameSelection);
      for (const GameWord* word : AskedFor(step))
        (isSpelling ? spelt : read)[endingOf(*word)].insert(word->key);
    });
  });
  for (const char* ending : {"ft", "lk", "lp", "lt", "mp", "nd", "nt", "sk", "st"}) {
    EXPECT_GE(read[ending].size(), 2u) << ending;
    EXPECT_GE(spelt[ending].size(), 2u) << ending;
  }
}

TEST_F(ContentTest, EveryGameIsPlayedAndNoReadingGameTooOften) {
  std::map<std::string, int> lessonsWith;
  std::set<std::string> last;
  int lessons = 0;
  ForEachLesson([&](const Level& level, const Lesson& lesson) {
    if (level.type() != Level::Type::Scripted) return;
    std::set<std::string> games;
    for (const LessonStep& step : lesson.steps) {
      if (!step.As<NarrativeLessonStep>() && games.insert(SceneOf(step)).second) ++lessonsWith[SceneOf(step)];
    }
    EXPECT_NE(std::exchange(last, games), games) << "has the games of the lesson before it";
    ++lessons;
  });
  const auto expectPlayed = [&](const auto& selections, const std::string& prefix, int mostOften) {
    for (const auto selection : selections) {
      if (ToText(selection) == "Undefined") continue;
      const int count = lessonsWith[prefix + ToText(selection)];
      EXPECT_TRUE(count > 0 && count <= mostOften)
          << prefix << ToText(selection) << " comes " << count << " times";
    }
  };
  expectPlayed(EnumNames<MinigameSelection>::All(), "", lessons / 3);
  expectPlayed(EnumNames<NonLiteracyMinigameSelection>::All(), "", lessons / 3);
  expectPlayed(EnumNames<NarrativeMinigameSelection>::All(), "Narrative", lessons);
}

TEST_F(ContentTest, ALessonBringsAtMostTwoTutorialsAndNoGameInTwoForms) {
  std::set<std::string> known;
  ForEachLesson([&](const Level& level, const Lesson& lesson) {
    const bool isRequired = !level.HasFinishedRequiredLessons(lesson.lessonNumber - 2);
    std::set<std::string> tutorials, families;
    for (const LessonStep& step : lesson.steps) {
      if (step.As<NarrativeLessonStep>()) continue;
      if (GameOf(step).hasTutorial && !known.contains(SceneOf(step))) tutorials.insert(SceneOf(step));
      if (step.As<NarrativeMinigameLessonStep>()) continue;
      std::string game = step.selectionString();
      for (const char* family : {"DorezEdova", "FingerDance", "Fishing", "Paintball", "Picker", "Pinball",
                                 "RezivurArazide", "Search", "Snap"}) {
        if (game.ends_with(family)) game = family;
      }
      EXPECT_TRUE(families.insert(game).second) << game;
    }
    EXPECT_LE(tutorials.size(), 2u);
    if (isRequired) known.merge(tutorials);
  });
}

TEST_F(ContentTest, EveryVowelGroupThatIsTaughtCanBeAWrongPiece) {
  const JSONNode groups = Read("words/words.json")["gpc_grouping"]["directory"];
  for (const GPC& piece : graduate.spellings) {
    if (piece.graphemeLength() < 2 || !PhonicsUtility::IsVowel(piece.phoneme)) continue;
    EXPECT_TRUE(groups[std::to_string(piece.graphemeLength())][piece.gPCString()].isNumber())
        << piece.grapheme;
  }
}

TEST_F(ContentTest, EveryWordThatIsAskedForHasThreeDecoys) {
  ForEachStep([&](const LessonStep& step) {
    const GameWords asked = AskedFor(step);
    for (const GameWord* target : asked) {
      const auto isDecoy = [&](const GameWord* word) {
        return word != target &&
               !(Contains(target->confusingImages, word->key) && GameOf(step).showsPictures);
      };
      EXPECT_GE(std::ranges::distance(asked | std::views::filter(isDecoy) | std::views::take(3)), 3)
          << target->key;
    }
  });
}

TEST_F(ContentTest, EveryStepGetsRoundsOfWhatIsTaughtFromItsOwnGame) {
  using namespace Tandrel;
  constexpr int roundCount = 8;
  std::set<std::string> dealt;
  ForEachStep([&](const TandrelDatabase::LessonStep& step) {
    const auto* reading = step.As<MinigameLessonStep>();
    const auto* narrated = step.As<NarrativeMinigameLessonStep>();
    if ((!reading && !narrated) || !dealt.insert(ContentRecord::ToJSON(step).ToJSONText()).second) return;
    const MinigameElementSet rounds = Deal(step, roundCount);
    EXPECT_GE(int(rounds.size()), narrated ? 2 : roundCount);
    if (narrated) return;

    const bool areWords = reading->literacyContent.type() == LiteracyContentType::GameWords;
    std::set<std::string> asked;
    for (const RoundElements& round : rounds) {
      if (areWords) ExpectTaught(round);
      for (const Target& target : round.targets)
        asked.insert(target.target->ToString() + ToText(target.target->phonemeKey));
    }
    EXPECT_GE(asked.size(), areWords ? 4u : 2u) << "The game has too little to ask for";
  });
}

TEST_F(ContentTest, MostWrongWordsDifferInOneSound) {
  using namespace Tandrel;
  int decoys = 0, neighbours = 0;
  ForEachLesson([&](const Level& level, const Lesson& lesson) {
    ForEachStep(lesson, [&](const TandrelDatabase::LessonStep& step) {
      if (level.type() != Level::Type::Scripted || SceneOf(step) != "Pinball") return;
      for (const RoundElements& round : Deal(step, 8)) {
        for (const GameElementRef& decoy : round.targets[0].decoys) {
          ++decoys;
          neighbours += AreNeighbours(decoy->gPCText, round.targets[0].target->gPCText);
        }
      }
    });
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

TEST_F(ContentTest, AFileThatNothingReadsIsNamed) {
  const auto path = [&](const std::string& file) { return folder.path + "/" + file; };
  std::filesystem::create_directories(path("content/books/new"));
  std::filesystem::create_directories(path("content/stories/drawings"));
  for (const auto& [file, isRead] : {std::pair("books/hen.json", true),
                                     {"books/hen.json.txt", false},
                                     {"stories/drawings/hen.jpg", false},
                                     {"books/new/hen.json", false},
                                     {"hen.json", false}}) {
    WriteFile(path("content/") + file, "{}");
    const std::string draw = Format("'{0}' drawings.json '{1}' '{2}' 2> '{3}'", ContentFile("draw-pictures"),
                                    folder.path, path("made"), path("answer"));
    EXPECT_NE(std::system(draw.c_str()), 0) << "there is no curriculum";
    EXPECT_NE(ReadFile(path("answer")).find(file) != std::string::npos, isRead) << ReadFile(path("answer"));
    std::filesystem::remove(path("content/") + file);
  }
}

TEST_F(ContentTest, EveryLineIsRecordedAsItStands) {
  const std::string tool = ContentFile(WAY_TO_SOURCES "/tools/recordings/");
  const std::string content = ContentFile(WAY_TO_SOURCES "/../content/");
  const auto sum = [](const std::string& text) { return ToHex(SHA256(text)).substr(0, 16); };
  const std::string voice = "\n" + sum(ReadFile(tool + "voice.py") + ReadFile(tool + "requirements.txt"));
  std::vector<std::string> due;
  // A recording holds what it was made from: the text, how it is said, and the voice.
  const auto expect = [&](const std::string& name, const std::string& text) {
    const std::string file = ContentTable::Current().FileAt(name + ".en-GB", ".ogg");
    const std::string recording = file.empty() ? "" : ReadFile(file);
    const auto holds = [&](const std::string& part) { return recording.find(part) != std::string::npos; };
    if (!holds("COMMENT=" + text + "\n") || !(holds(voice) || holds("\nby a person"))) due.push_back(name);
  };
  for (const auto& list : std::filesystem::directory_iterator(ContentFile("phrases"))) {
    if (list.path().extension() != ".json") continue;
    const JSONNode phrases = Read("phrases/" + list.path().filename().string());
    for (const auto& [name, text] : phrases.members()) expect(name, text.text());
  }
  std::string reader = ReadFile(tool + "reader.py") + ReadFile(tool + "pronouncer.py") +
                       ReadFile(content + "phrases/voice/phonemes.json") +
                       ReadFile(content + "phrases/voice/sounds.json") +
                       ReadFile(content + "books/pronunciations.txt");
  for (const char* list : {"words/words.json", "words/nonsense.json"}) {
    const JSONNode words = Read(list)["words"];
    for (const auto& [word, facts] : words.members()) {
      if (facts["audio"].isText()) expect("wordaudios." + word + ".1", facts["audio"].text());
      reader += " " + facts["pronunciation"].text();
    }
  }
  EXPECT_EQ(due, std::vector<std::string>())
      << "src/tools/recordings/speak records what is new or has changed.";
  // How a text is said can't be told here, only whether "speak" has looked since that may have changed.
  EXPECT_EQ(ReadFile(content + "phrases/voice/sum.txt"), sum(reader))
      << "Run src/tools/recordings/speak: it finds the recordings that another way of reading concerns.";
}

}  // namespace TandrelDatabase
