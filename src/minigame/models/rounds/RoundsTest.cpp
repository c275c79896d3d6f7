#include <filesystem>
#include <set>

#include "engine/device/ContentTable.h"
#include "engine/device/Files.h"
#include "engine/test/TestApp.h"
#include "minigame/Rounds.h"
#include "minigame/framework/spawning/Spawner.h"
#include "minigame/models/rounds/MinigameTargets.h"
#include "minigame/models/rounds/MinigameVariableContentProvider.h"
#include "minigame/models/rounds/SpellingMinigameContentPostProcessor.h"
#include "minigame/models/rounds/WordBuilders.h"
#include "progress/LearnerCurriculum.h"

namespace Tandrel {
namespace {

GameElementRef Word(std::string_view spelling) {
  return MakeGameElement({.gPCText = GPCText::Parse(spelling)});
}

/// Writes a round as text: "a:bc d:" is the target a with the decoys b and c, then the target d without
/// decoys.
std::string Spelt(const RoundElements& round) {
  std::vector<std::string> targets;
  for (const Target& target : round.targets) {
    std::string& text = targets.emplace_back(target.target->gPCText.text() + ":");
    for (const GameElementRef& decoy : target.decoys) text += decoy->gPCText.text();
  }
  return Join(targets, " ");
}

TEMPLATE(plainTarget, GameTarget&) {}
TEMPLATE(twoLetters, LettersTargettingMinigame& letters) { letters.targetPerRound = 2; }
TEMPLATE(givenRound, MinigameContentProviderBase& given) {
  given.AddRound({.targets = {{Word("i-i1/t-t")}}});
}

struct LateRound : MinigameContentProviderBase {
  Task<> LoadAsync() override {
    co_await Seconds(1);
    AddRound({.targets = {{Word("i-i1/t-t")}}});
  }
};
TEMPLATE(lateRound, LateRound&) {}

class RoundsTest : public TestApp {
 protected:
  RoundsTest() { scene->Add<MinigameBehaviour>(); }

  const Ref<Scene> scene = app.scenes.Create("Game");
};

TEST_F(RoundsTest, ATargetIsRedrawnOnceAFrameAndOnlyAfterAChange) {
  struct Card : GameTarget {
    void Refresh() override { ++redrawn; }
    int redrawn = 0;
  };
  const Ref<Card> card = scene->Add<Card>();
  card->opacity(1.7f);
  app.Frame();
  EXPECT_EQ(card->redrawn, 1);

  card->opacity(-.2f);
  card->gameElement(Word("a-a1"));
  app.Frame();
  app.Frame();
  EXPECT_EQ(card->redrawn, 2);
  EXPECT_EQ(card->opacity(), 0);
}

TEST_F(RoundsTest, GivenRoundsAreHandedOutInOrderUntilNoneIsLeft) {
  const auto provider = scene->Add<MinigameContentProviderBase>();
  EXPECT_TRUE(provider->isOutOfRounds());
  provider->AddRound({.targets = {{Word("sh-sh/i-i1/p-p")}}});
  provider->AddRound({});
  provider->AddRound({.targets = {{Word("a-a1/t-t")}}});

  EXPECT_TRUE(provider->GetNextRoundElements());
  EXPECT_EQ(provider->targetWord() + " " + provider->targetPhonemes(), "ship sh-sh");
  EXPECT_FALSE(provider->isOutOfRounds());
  EXPECT_EQ(provider->GetNextRoundElements()->targets[0].target->gPCText.text(), "at");
  EXPECT_TRUE(provider->isOutOfRounds());
  EXPECT_FALSE(provider->GetNextRoundElements());
  EXPECT_EQ(TakeErrors(), 1);

  provider->AddRound({.targets = {{Word("i-i1/t-t")}}});
  EXPECT_EQ(provider->GetNextRoundElements()->targets[0].target->gPCText.text(), "it");
}

TEST_F(RoundsTest, DrawsRepeatNothingWhileThereIsAnythingElse) {
  const struct {
    std::string keys;
    int targets, decoys;
    size_t targetsGiven, decoysGiven;
  } cases[] = {{"abc", 1, 2, 1, 2}, {"a", 1, 2, 1, 0}, {"ab", 3, 1, 2, 0}, {"abcdef", 3, 3, 3, 3}};
  for (const auto& [keys, targets, decoys, targetsGiven, decoysGiven] : cases) {
    GameElementSet things;
    for (const char key : keys) things.push_back(Word(std::string(1, key)));
    const auto provider = Rounds::Things(*scene, things, {targets, decoys});
    GameElementRef last;
    for (int i = 0; i < 30; ++i) {
      const RoundElements round = provider->GetNextRoundElements().value();
      SCOPED_TRACE(keys + " gave " + Spelt(round));
      const auto& [first, firstDecoys] = round.targets[0];
      std::set<GameElementRef> differentTargets, beside(firstDecoys.begin(), firstDecoys.end());
      for (const Target& target : round.targets) {
        differentTargets.insert(target.target);
        EXPECT_EQ(target.decoys.size(), target.target == first ? decoysGiven : 0);
      }
      EXPECT_EQ(differentTargets.size(), targetsGiven);
      EXPECT_EQ(beside.size(), decoysGiven);
      EXPECT_FALSE(beside.contains(first));
      EXPECT_TRUE(first != last || keys.size() == 1);
      last = round.targets.back().target;
    }
  }
  EXPECT_FALSE(Rounds::Things(*scene, {})->GetNextRoundElements());
  EXPECT_EQ(TakeErrors(), 1);
}

TEST_F(RoundsTest, LettersAndSoundsAreThoseOfTheLessonOrAll) {
  const auto step = scene->Add<Lessons::MinigameLessonStep>();
  const auto drawn = [](MinigameContentProviderBase& provider) {
    std::set<std::string> all;
    for (int i = 0; i < 150; ++i) {
      const GameElementRef element = provider.GetNextRoundElements().value().targets[0].target;
      EXPECT_TRUE(element->audio && (element->image || element->letterKey != LetterKey::NONE));
      all.insert(element->ToString());
    }
    return all;
  };
  EXPECT_EQ(drawn(*Rounds::Letters(*scene)).size(), 26u);
  step->SetLessonStepData(
      MinigameLessonStep{.literacyContent = LettersContent{{LetterKey::S, LetterKey::T}}});
  EXPECT_EQ(drawn(*Rounds::Letters(*scene)), (std::set<std::string>{"s-a1", "t-a1"}));
  EXPECT_EQ(drawn(*Rounds::Sounds(*scene)).size(), 49u) << "K is the sound of C again";
  step->SetLessonStepData(
      MinigameLessonStep{.literacyContent = LumaglyphCharactersContent{{PhonemeKey::SH}}});
  EXPECT_EQ(drawn(*Rounds::Sounds(*scene)), std::set<std::string>{"s-sh"});
}

TEST_F(RoundsTest, NoRoundHoldsTwoChoicesThatSoundAlike) {
  using enum LetterKey;
  scene->Add<Lessons::MinigameLessonStep>()->SetLessonStepData(
      MinigameLessonStep{.literacyContent = LettersContent{{C, K, E, U, R}}});
  for (const Rounds::Size& size : {Rounds::Size{1, 3}, {4, 0}}) {
    const auto letters = Rounds::Letters(*scene, size);
    for (int i = 0; i < 20; ++i) {
      std::string round = Spelt(*letters->GetNextRoundElements());
      std::erase_if(round, [](char letter) { return letter != 'c' && letter != 'k'; });
      EXPECT_EQ(round.size(), 1u);
    }
  }

  using NarrativeMinigame::Content;
  using Sound = PhonemeKey;
  const auto narrated = Rounds::Narrated(*scene);
  narrated->SetContentSet(std::vector<Content<Sound>>{{{Sound::C}, {{Sound::K}, {Sound::S}}}});
  EXPECT_EQ(narrated->GetNextRoundElements()->phonemeKeys, (PhonemeSequence{Sound::C, Sound::S}));
}

TEST_F(RoundsTest, TheContentModeChoosesTheProvider) {
  const auto mode = scene->Add<MinigameContentMode>();
  Ref<MinigameVariableContentProvider> provider;
  {
    const Assembly assembly;
    provider = scene->Add<MinigameVariableContentProvider>();
    provider->contentProviderTemplates = {twoLetters, givenRound};
  }
  const auto before = provider->contentProvider();
  EXPECT_EQ(provider->GetNextRoundElements()->targets.size(), 2u);

  mode->modeIndex(5);
  app.Frame();
  EXPECT_FALSE(before);
  EXPECT_EQ(Spelt(*provider->GetNextRoundElements()), "it:");
  EXPECT_EQ(provider->targetWord(), "it");
  EXPECT_TRUE(provider->isOutOfRounds());
  provider->roundIndex(-1);
  EXPECT_FALSE(provider->isOutOfRounds());

  provider->contentProviderTemplates = {lateRound};
  Await(provider->LoadAsync());
  mode->modeIndex(0);
  EXPECT_TRUE(provider->isWaitingForRound()) << "One that is chosen after the loading is loaded too";
  Run(2);
  EXPECT_EQ(provider->roundsCount(), 1);
}

TEST_F(RoundsTest, ALessonWritesOutRoundsWithItsOwnRecordings) {
  using namespace NarrativeMinigame;
  const AssetKey said{"phonemes", "s", 1}, whole{"wordaudios", "sat", 1}, lost{"phonemes", "lost", 1};
  std::string progress;
  Await(lessonAudioDirectory->LoadAudios({lost, said, said, whole},
                                         [&](int loaded, int) { progress += std::to_string(loaded); }));
  EXPECT_EQ(TakeErrors(), 1);
  EXPECT_EQ(progress, "1234");
  const auto step = scene->Add<Lessons::NarrativeMinigameLessonStep>();
  const auto provider = Rounds::Narrated(*scene);

  step->SetLessonStepData(NarrativeMinigameLessonStep{
      .contents = std::vector<Content<LetterKey>>{
          {{LetterKey::S, said}, {{LetterKey::A, lost}, {LetterKey::T}}}, {{LetterKey::T}}}});
  EXPECT_EQ(provider->roundsCount(), 2);
  const RoundElements letters = *provider->GetNextRoundElements();
  EXPECT_EQ(Spelt(letters), "s:at");
  EXPECT_EQ(letters.targets[0].target->audio->samples(), FindClip("phonemes.s.1.en-GB")->samples());
  EXPECT_FALSE(letters.targets[0].decoys[0]->audio);

  provider->SetContentSet(std::vector<GPCSequence>{{{{{GPC{"s"}}, {{GPC{"p"}}}}, {{GPC{"at"}}}}, whole}});
  const RoundElements word = *provider->GetNextRoundElements();
  EXPECT_EQ(Spelt(word), "s:p at:");
  EXPECT_EQ(word.completedAudio->samples(), FindClip("wordaudios.sat.1.en-GB")->samples());
  EXPECT_TRUE(provider->isOutOfRounds());
}

TEST_F(RoundsTest, ANarratedGameAlonePlaysItsFirstStepOfTheCurriculum) {
  std::filesystem::create_directory(folder.path + "/lessons");
  WriteFile(folder.path + "/lessons/addresses.json", R"({"curriculum.test-1.en-GB": "small.json"})");
  WriteFile(folder.path + "/lessons/small.json", R"({"levels": [
    {"type": "Scripted", "level_complete_condition": {"secondary_condition": {"type": "None"}},
     "lessons": [{"lesson_sequence": [
       {"lesson_step_type": "NarrativeMinigame", "narrative_minigame_selection": "SoundPicker",
        "contents": [{"target": {"element": "T", "audio_key": "phonemes.t.1"}}]},
       {"lesson_step_type": "NarrativeMinigame", "narrative_minigame_selection": "LetterPaintball",
        "contents": [{"target": {"element": "S", "audio_key": "phonemes.s.1"}}]}]}]}]})");
  ContentTable::Current().Read(folder.path);
  TandrelBackend::learnerCurriculum->SetValues("test", 1);

  const Ref<Scene> alone = app.scenes.Create("NarrativeLetterPaintball");
  alone->Add<MinigameBehaviour>();
  const auto provider = Rounds::Narrated(*alone);
  Await(provider->LoadAsync());
  const GameElementRef letter = provider->GetNextRoundElements().value().targets[0].target;
  EXPECT_TRUE(letter->audio && letter->letterKey == LetterKey::S);
}

TEST_F(RoundsTest, AWordToSpellComesInPiecesAmongUnlikeOnes) {
  const RoundElements ship{.targets = {{Word("sh-sh/i-i1/p-p")}}};
  SpellingMinigameContentPostProcessor spelling;
  for (const char* word : {"P-b/a-a1", "c-sh/a-a1", "m-m/y-i1", "d-d/o-o1", "d-d/u-u1"}) {
    spelling.decoySet.push_back(GPCText::Parse(word));
  }
  EXPECT_EQ(Spelt(spelling.ProcessRoundElements(ship)), "sh:d i: p:");

  Await(spelling.gameWordsDatabase->LoadAsync());
  for (int i = 0; i < 20; ++i) {
    const std::string round = Spelt(spelling.ProcessRoundElements(ship));
    EXPECT_EQ(round.substr(round.find_first_of("ship ", 3)), " i: p:") << round;
  }
  spelling.isDecoysForFirstTargetOnly = false;
  for (const Target& piece : spelling.ProcessRoundElements(ship).targets) EXPECT_EQ(piece.decoys.size(), 2u);
}

TEST_F(RoundsTest, EachPlaceOfAWordTakesItsOwnPieceOnce) {
  const GPCText word = GPCText::Parse("b-b/a-a1/n-n/a-a1");
  const auto builder = scene->Add<MinigameGPCBuilder>();
  std::string added;
  builder->onGPCAdded += [&](GPC piece) { added += piece.grapheme; };
  builder->gpcText(word);
  const struct {
    const char* piece;
    std::optional<int> at, filled;
  } offers[] = {{"a-a1", 0, {}}, {"a-a1", 4, {}},  {"A-a1", {}, {}}, {"a-a2", {}, {}}, {"a-a1", {}, 1},
                {"a-a1", {}, 3}, {"a-a1", {}, {}}, {"n-n", 2, 2},    {"n-n", 2, {}},   {"b-b", {}, 0}};
  for (const auto& [piece, at, filled] : offers) {
    EXPECT_EQ(builder->isWordGuessComplete(), false);
    EXPECT_EQ(builder->TryAddGPC(GPC::Parse(piece), at), filled) << piece;
  }
  EXPECT_EQ(added, "aanb");
  EXPECT_TRUE(builder->isWordGuessComplete());
  builder->gpcText(word);
  EXPECT_FALSE(builder->isWordGuessComplete());

  const auto cues = scene->Add<MinigameLumaglyphBuilder>();
  cues->SetWord(word);
  EXPECT_EQ(cues->TryAddPhoneme(PhonemeKey::A1, -1), 1);
  EXPECT_EQ(cues->TryAddGrapheme("a"), 1);
  EXPECT_EQ(cues->TryAddGrapheme("a"), 3);
  EXPECT_EQ(cues->phonemeRightGuessCount(), 1);

  cues->SetWord(GPCText::Parse("k-c/i-i2/t-t/e/s-s"));
  EXPECT_EQ(cues->phonemePlaces(), (std::vector{0, 1, 2, 4}));
  EXPECT_EQ(cues->phonemeInfos().size(), 4u);
  EXPECT_FALSE(cues->TryAddPhoneme(PhonemeKey::NONE));
}

TEST_F(RoundsTest, TargetsComeBeforeDecoysAndTakeThePointsInTurn) {
  const auto targets = scene->Add<MinigameTargets>();
  targets->spawner = MakeAsset<SimpleSpawner>("Targets", plainTarget);
  const Vec3 points[] = {{1, 0}, {20, 0}, {30, 0}};
  std::vector<std::string> seen;
  targets->Spawn({.targets = {{Word("a-a1"), {Word("c-c")}}, {Word("b-b"), {Word("d-d")}}}}, points,
                 [&](GameTarget& target) {
                   const SceneObject& object = target.object();
                   seen.push_back(object.name() + (targets->IsCorrectTarget(object) ? " right " : " ") +
                                  std::to_string(int(object.position().x)));
                 });
  EXPECT_EQ(Join(seen, ", "), "a - a right 1, b - b right 20, c - c 30, d - d 1");

  targets->Despawn(targets->targets()[0]);
  EXPECT_FALSE(targets->IsAllTargetsOffscreen());
  targets->decoys()[1]->object().Destroy();
  app.Frame();
  EXPECT_TRUE(targets->IsAllTargetsOffscreen());
  targets->DespawnAll();
  app.Frame();
  EXPECT_TRUE(targets->object().children().empty());
}

}  // namespace
}  // namespace Tandrel
