#include <set>

#include "app-frame/catalogue/AssetCatalogue.h"
#include "app-frame/localisation/LocalizationSettings.h"
#include "engine/core/Template.h"
#include "engine/data/Crypto.h"
#include "engine/device/Content.h"
#include "engine/device/ContentTable.h"
#include "engine/device/Files.h"
#include "engine/device/Settings.h"
#include "engine/test/Finger.h"
#include "engine/test/TestApp.h"
#include "engine/test/TestServer.h"
#include "engine/ui/TextField.h"
#include "literacy/curriculum/Curriculum.h"
#include "literacy/words/Words.h"
#include "minigame/Rounds.h"
#include "minigame/framework/FlowController.h"
#include "minigame/models/words/GameElementAssetLoader.h"
#include "minigame/models/words/GameWordsDirectorySource.h"
#include "minigame/test/MinigameTest.h"
#include "minigame/ui/screens/MinigameWordListCreatorUI.h"
#include "progress/MinigameVariables.h"

namespace Tandrel {
namespace {

std::string AnyRecording() {
  return ReadFile(ContentTable::Current().FileAt("wordaudios.cat.1.en-GB", ".ogg"));
}

/// A few words, all of which claim a picture and a recording. The app has neither for "caz".
class FewWords : public Asset, public IGameWordsDirectorySource {
 public:
  const GameWordsDirectory* data() const override { return &_words; }
  Task<> LoadAsync() override { co_return; }

 private:
  static JSONNode Write() {
    JSONNode words = JSONNode::Object();
    float difficulty = 0;
    for (const char* spelling : {"c-c/a-a1/t-t", "c-c/a-a1/p-p", "c-c/u-u1/p-p", "c-c/a-a1/z-z",
                                 "h-h/a-a1/t-t", "h-h/u-u1/t-t", "d-d/o-o1/g-g", "c-c/r-r/a-a1/b-b"}) {
      const std::string key = GPCText::Parse(spelling).text();
      JSONNode word = JSONNode::Object().Set("pronunciation", spelling).Set("audio", key).Set("image", key);
      word.Set("difficultyValue", difficulty += .1f);
      if (key == "cap") word.Set("confusingImages", JSONNode::Array().Add("hat").Add("cup"));
      words.Set(key, word);
    }
    return JSONNode::Object().Set("version", "3.0").Set("words", words);
  }

  const GameWordsDirectory _words{Write()};
};

class WordRoundsTest : public TestApp {
 protected:
  WordRoundsTest() { scene->Add<MinigameBehaviour>(); }

  static Ref<MinigameContentProviderBase> ProviderOf(const Component& populator) {
    return populator.Get<MinigameContentProviderBase>();
  }
  MinigameElementSet Deal(const Ref<GameWordsPopulatorBase>& populator, int count) {
    Await(populator->LoadAsync());
    MinigameElementSet rounds;
    while (count-- > 0) rounds.push_back(ProviderOf(*populator)->GetNextRoundElements().value());
    return rounds;
  }
  static std::string TargetsOf(const MinigameElementSet& rounds) {
    std::vector<std::string> texts;
    for (const RoundElements& round : rounds) {
      for (const Target& target : round.targets) texts.push_back(target.target->gPCText.text());
    }
    return Join(texts, " ");
  }
  /// Makes the words' recordings come from the web, slowly.
  void ServeRecordings(TestServer& server, const std::vector<std::string>& words) {
    GameElementAssetLoaderConfig::Instance().audioAssetLoaderType = AudioAssetLoaderType::AudioCat;
    ConfigOf<AudioCat>()->baseUrl = server.Address("/");
    for (const std::string& word : words)
      server.Serve("/sounds/" + word + ".1.ogg", {AnyRecording(), 200, .005});
  }

  const Ref<Scene> scene = app.scenes.Create("Game");
  const Ref<FewWords> few = MakeAsset<FewWords>("Few words");
};

TEST_F(WordRoundsTest, DecoysAreLikeTheirTargetAndNeverItself) {
  const WordOrAudioDecoyPopulatorStrategy written;
  const ImageDecoyPopulatorStrategy shown;
  const PhonemicAwarenessDecoyBuilder heard;
  using enum PhonemeKey;
  const GameWordsSearchQuery any, taught{1, 9, {H}, {}, {A1, U1}};
  const struct {
    const DecoyPopulatorStrategy& strategy;
    const char* target;
    std::optional<GameWordsSearchQuery> query;
    const char* decoys;
  } cases[] = {
      {written, "cat", {}, "cap cup caz crab"},
      {written, "hat", any, "hut cat cap caz crab"},
      {written, "cat", taught, "hat hut"},
      {shown, "cap", any, "cat caz crab"},
      {shown, "cap", {}, "cat caz hut dog crab"},
      {heard, "hut", {}, "hat cup"},
      {heard, "dog", {}, ""},
  };
  for (const auto& [strategy, target, query, decoys] : cases) {
    std::vector<std::string> keys;
    for (const GameWord* word : strategy.ProvideDecoySelection((*few->data())[target], *few->data(), query)) {
      keys.push_back(word->key);
    }
    if (&strategy == &heard && keys.size() == 3) keys.pop_back();  // "cat" or "hat", at random
    EXPECT_EQ(Join(keys, " "), decoys) << target;
  }
}

TEST_F(WordRoundsTest, AMissingPictureCostsItsWordAndNotTheRound) {
  const auto populator = Rounds::Pictures(*scene, {.decoys = 3});
  populator->masterSource = few;
  populator->query.emplace();
  std::multiset<std::string> targets;
  for (const RoundElements& round : Deal(populator, 21)) {
    const auto& [target, decoys] = round.targets.at(0);
    targets.insert(target->gPCText.text());
    std::set<PictureRef> pictures{target->image};
    for (const GameElementRef& decoy : decoys) pictures.insert(decoy->image);
    EXPECT_EQ(pictures.size(), 4u);
    EXPECT_TRUE(target->audio && !pictures.contains(nullptr));
  }
  for (const GameWord& word : few->data()->words())
    EXPECT_EQ(targets.count(word.key), word.key == "caz" ? 0 : 3u);

  populator->hasSpareDecoys = false;
  EXPECT_EQ(TargetsOf(Deal(populator, 9)).find_first_of("hd"), std::string::npos);
}

TEST_F(WordRoundsTest, ALoadFailsWhereNoRoundCanBeMade) {
  const auto populator = Rounds::Words(*scene, {.decoys = 8});
  populator->masterSource = few;
  EXPECT_THROW(Await(populator->LoadAsync()), InvalidOperationError);
  populator->query = {.minLetters = 9, .maxLetters = 9};
  EXPECT_THROW(Await(populator->LoadAsync()), OutOfRangeError);

  const auto absent = MakeAsset<GameWordsDirectoryByAddressSource>("Absent words");
  absent->version = 3;
  populator->masterSource = absent;
  EXPECT_THROW(Await(populator->LoadAsync()), ArgumentError);
  EXPECT_FALSE(ProviderOf(*populator)->isWaitingForRound());

  const auto sounds = Rounds::FirstSounds(*scene);
  sounds->query = {1, 9, {PhonemeKey::S}};
  sounds->shouldUseQueryToLimitTheRest = true;
  EXPECT_THROW(Await(sounds->LoadAsync()), InvalidOperationError);
}

TEST_F(WordRoundsTest, WordsSuitTheLearnerAndTheirPicturesAreNotConfused) {
  MinigameVariables::shouldUseLiteracyAdaptiveness->value(true);
  const auto populator = Rounds::Words(*scene, {.targets = 3});
  populator->gameWordDifficultyValue = .21f;
  populator->masterSource = few;
  EXPECT_EQ(TargetsOf(Deal(populator, 1)), "cap cat hut");
}

TEST_F(WordRoundsTest, AReaderMeetsOtherWordsInEachGameAndNoneThatAreTooHard) {
  MinigameVariables::shouldUseLiteracyAdaptiveness->value(true);
  for (const auto& [adaptiveness, levels] :
       {std::pair(0.f, std::set{3}), {.7f, {4, 5, 6}}, {1.f, {5, 6, 7}}}) {
    MinigameVariables::literacyAdaptiveness->value(adaptiveness);
    std::map<std::string, int> met;
    std::set<int> levelsMet;
    for (int games = 10; games > 0; --games) {
      for (const RoundElements& round : Deal(Rounds::Words(*scene), 10)) {
        const GameElement& word = *round.targets[0].target;
        ++met[word.gPCText.text()];
        levelsMet.insert(word.difficultyLevel);
        EXPECT_LT(word.difficultyValue, std::max(adaptiveness, .26f));
      }
    }
    EXPECT_GT(met.size(), 50u) << adaptiveness;
    EXPECT_TRUE(std::ranges::includes(levelsMet, levels)) << adaptiveness;
    for (const auto& [word, times] : met) EXPECT_LT(times, 8) << word;
  }
}

TEST_F(WordRoundsTest, AWordComesTwiceRunningOrInARoundOnlyWhereThereAreTooFew) {
  for (const int count : {1, 2, 4}) {
    const auto populator = Rounds::Words(*scene, {.targets = count});
    populator->masterSource = few;
    populator->query = {3, 3, {PhonemeKey::T}, {}, PhonemeKeyUtility::Keys()};
    std::string latest;
    for (const RoundElements& round : Deal(populator, 20)) {
      std::set<std::string> different;
      EXPECT_NE(round.targets.front().target->ToString(), latest);
      for (const Target& target : round.targets) different.insert(latest = target.target->ToString());
      EXPECT_EQ(int(different.size()), std::min(count, 3));
    }
  }
}

TEST_F(WordRoundsTest, WordsComeFromABucketAndAreSpokenByAService) {
  struct Store : Asset, IUrlSigner {
    bool IsValid() const override { return true; }
    Task<std::string> SignUrlAsync(std::string name, TimeSpan) override {
      co_return server.Address("/" + name);
    }
    TestServer server;
  };
  const Ref<Store> store = MakeAsset<Store>("Store");
  const JSONNode nonsense = JSONNode::Parse(ReadFile(ContentFile("words/nonsense.json")));
  store->server.Serve("/nonsense-gamewords_en-GB.json",
                      {JSONNode::Object().Set("words", nonsense["words"]).ToJSONText()});
  store->server.Serve("/synthesize", {R"({"audioContent": ")" + ToBase64(AnyRecording()) + R"("})"});
  Settings::Set("speech-address", store->server.Address("/"));
  GameElementAssetLoaderConfig::Instance().audioAssetLoaderType = AudioAssetLoaderType::TextToSpeech;
  const auto source = MakeAsset<NonsenseGameWordsDirectoryRemoteAssetSource>("Remote words");
  source->signer = store;
  const auto populator = scene->Add<GameWordsExplicitPopulator>();
  populator->masterSource = source;
  populator->words = {"vap"};
  const GameElementRef word = Deal(populator, 1)[0].targets[0].target;
  EXPECT_EQ(word->audio->name(), "vap");
  EXPECT_EQ(TakeErrors(), 2) << "The file has no grouping and no first sounds";

  GameElementAssetLoaderConfig::Instance().audioAssetLoaderType = AudioAssetLoaderType::ByAddress;
  EXPECT_TRUE(Await(GameElementAssetLoader::FetchAudioAsync(word, (*source->data())["zid"])))
      << "the service speaks what has no recording";
  GameElementAssetLoaderConfig::Instance().audioAssetLoaderType = AudioAssetLoaderType::TextToSpeech;

  store->server.Serve("/synthesize", {"", 500});
  EXPECT_FALSE(Await(GameElementAssetLoader::FetchAudioAsync(word, (*source->data())["zid"])));
  EXPECT_TRUE(word->audio);
}

TEST_F(WordRoundsTest, AListIsPlayedInOrderWhileSlowLoadsTakeTurns) {
  TestServer server;
  ServeRecordings(server, {"gamewords.cat", "gamewords.dog", "gamewords.pig"});
  const auto populator = scene->Add<GameWordsExplicitPopulator>();
  const auto provider = ProviderOf(*populator);
  populator->words = {"cat", "Dog", "zzz", "hen", "pig"};
  Await(populator->LoadMoreAsync(1));
  EXPECT_EQ(provider->roundsCount(), 0);

  MinigameElementSet rounds = Deal(populator, 1);
  EXPECT_TRUE(provider->isWaitingForRound());
  populator->LoadMoreAsync(1);
  Await(populator->LoadMoreAsync(2));
  EXPECT_FALSE(provider->isLoadingRounds());
  for (int index = 1; index < provider->roundsCount(); ++index)
    rounds.push_back(*provider->GetRoundElements(index));
  EXPECT_EQ(TargetsOf(rounds), "cat dog pig cat dog");
  EXPECT_EQ(server.mostAtOnce(), 1);
  EXPECT_EQ(server.requests().size(), 4u);
}

TEST_F(WordRoundsTest, ALoadOutlivesItsGameQuietly) {
  TestServer server;
  ServeRecordings(server, {"gamewords-nonsense.vap"});
  const auto populator = scene->Add<GameWordsExplicitPopulator>();
  populator->masterSource = OwnNonsenseWords();
  populator->words = {"vap"};
  populator->preloadRoundsCount = 2;
  populator->progress = [](int, int) {};
  const Task<> first = populator->LoadAsync(), more = populator->LoadMoreAsync(1);
  populator->object().Destroy();
  Await(first);
  Await(more);
  EXPECT_EQ(server.requests().size(), 1u);
}

TEST_F(WordRoundsTest, OnlyATutorialKeepsToThingsThatAnyChildNames) {
  const auto info = scene->Add<MinigameInfo>();
  const auto sounds = Rounds::FirstSounds(*scene, 1, 1);
  sounds->query = {.mainPhonemes = {PhonemeKey::S}};
  Await(sounds->LoadAsync());
  const auto countWords = [&] {
    std::set<std::string> words;
    for (int rounds = 0; rounds < 40; ++rounds) {
      words.insert(ProviderOf(*sounds)->GetNextRoundElements()->targets[0].target->gPCText.text());
    }
    return words.size();
  };
  EXPECT_LT(countWords(), 10u);
  info->isOnboardingFinished(true);
  EXPECT_GT(countWords(), 15u);
}

TEST_F(WordRoundsTest, EachKindOfRoundKeepsToItsKind) {
  using enum PhonemeKey;
  const auto sounds = Rounds::FirstSounds(*scene, 3, 2);
  sounds->query = {.mainPhonemes = {S, NG, B, P}};
  for (const RoundElements& round : Deal(sounds, 10)) {
    ASSERT_EQ(round.phonemeKeys.size(), 2u);
    for (const Target& target : round.targets) {
      EXPECT_EQ(std::ranges::count(round.phonemeKeys, target.target->gPCText[0].phoneme), 1);
    }
  }
  EXPECT_EQ(sounds->phonemeKeys(), (PhonemeSequence{S, B, P}));

  sounds->query = {.mainPhonemes = {S, A1}};
  sounds->builder.targetPerRound = 1;
  std::vector<std::string> fewWords;
  for (const RoundElements& round : Deal(sounds, 100)) {
    const GPCText& word = round.targets[0].target->gPCText;
    if (word[0].phoneme == A1) fewWords.push_back(word.text());
  }
  EXPECT_NEAR(double(fewWords.size()), 50, 25) << "Each sound is asked for as often as the others";
  EXPECT_EQ(std::set(fewWords.begin(), fewWords.begin() + 4).size(), 4u) << "Each word has its turn";

  const auto both = Rounds::WordsOrPictures(*scene, {.decoys = 1});
  for (const bool isShown : {false, true}) {
    both->oddsOfAOverB = isShown ? 0 : 1.01f;
    for (const RoundElements& round : Deal(both, 5))
      EXPECT_EQ(bool(round.targets[0].decoys[0]->image), isShown);
  }
  MinigameVariables::shouldUseLiteracyAdaptiveness->value(true);
  both->masterSource = few;
  both->oddsOfAOverB = 1;
  both->gameWordDifficultyValue = .5f;  // the usual value is random at each read
  EXPECT_TRUE(Deal(both, 1)[0].targets[0].target->image) << "A tie goes to the pictures";

  const auto simple = scene->Add<PhonemicAwarenessGameWordsPopulator>();
  simple->masterSource = few;
  EXPECT_EQ(TargetsOf(Deal(simple, 12)).find("crab"), std::string::npos);
}

TEST_F(WordRoundsTest, AColourIsATintedBlotAndAnyDialectHasWords) {
  ASSERT_TRUE(LocalizationSettings::TrySetDialect("en-GB-south"));
  Await(OwnGameWords()->LoadAsync());
  EXPECT_EQ(OwnGameWords()->data(), &Words());

  const GameElementRef element = MakeGameElement();
  EXPECT_TRUE(Await(GameElementAssetLoader::FetchImageAsync(element, "red")));
  EXPECT_EQ(element->imageColor, *Words().colors().Find("red"));
  EXPECT_TRUE(Await(GameElementAssetLoader::FetchImageAsync(element, "cat")));
  EXPECT_EQ(element->imageColor, white);
}

TEST_F(WordRoundsTest, EveryStepOfTheCurriculumFillsItsRounds) {
  const auto step = scene->Add<Lessons::MinigameLessonStep>();
  const Curriculum curriculum = Curriculum::Load(ReadFile(ContentFile("curriculum/curriculum.json")));
  const auto check = [&](const MinigameLessonStep& game) {
    if (GetActivityType(game.minigameSelection) == ActivityType::Listening) {
      const auto populator = Rounds::FirstSounds(*scene, 4, 2);
      Await(populator->LoadAsync());
      EXPECT_GE(populator->phonemeKeys().size(), 2u);
    }
    const auto* taught = std::get_if<GameWordsContent>(&game.literacyContent);
    if (!taught) return;
    const std::set withPictures{MinigameSelection::WordSnap, MinigameSelection::LetterFishing,
                                MinigameSelection::PicturePicker};
    for (const auto add : {Rounds::Words, Rounds::Pictures}) {
      if (add == Rounds::Pictures && !withPictures.contains(game.minigameSelection)) continue;
      const auto populator = add(*scene, {.decoys = 3});
      std::set<std::string> targets;
      for (const RoundElements& round : Deal(populator, 4)) {
        const GPCText& word = round.targets[0].target->gPCText;
        targets.insert(word.text());
        EXPECT_TRUE(taught->mainPhonemeKeySet.empty() || SoundsOf(word).Shares(taught->mainPhonemeKeySet));
      }
      EXPECT_EQ(targets.size(), 4u);
      populator->object().Destroy();
    }
  };
  for (int level = 0; level < curriculum.levelCount(); ++level) {
    for (int lesson = 0; lesson < std::min(curriculum.GetLevel(level).lessonCount(), 20); ++lesson) {
      for (const LessonStep& written : curriculum.GetLesson(level, lesson).steps) {
        SCOPED_TRACE(LessonStamp(level, lesson, 0).ToStringOneBasedIndex() + " " + written.selectionString());
        step->SetLessonStepData(written);
        if (const auto* game = written.As<MinigameLessonStep>()) check(*game);
      }
      app.Frame();
    }
  }
}

TEMPLATE(listedWords, GameWordsExplicitPopulator&) {}

TEST_F(WordRoundsTest, AnAdultTypesTheWordsToPlayWith) {
  Ref<MinigameVariableContentProvider> provider;
  {
    const Assembly assembly;
    provider = scene->Add<MinigameVariableContentProvider>();
    provider->contentProviderTemplates = {listedWords};
  }
  const auto creator = scene->Add<MinigameWordListCreatorUI>();
  int submitted = 0;
  creator->onSubmit += [&] { ++submitted; };
  creator->Show();
  const auto tap = [&](const char* look) {
    Run(.5f);
    if (const Ref<Component> found = Finger::Find(look)) Finger::Tap(*found);
    app.Frame();
  };
  tap("Play with these");
  for (const char* word : {"pig", "zzz", "cat ", "pig", "dog"}) {
    creator->GetBelow<TextField>()->text(word);
    tap("Add");
  }
  tap("Remove cat");
  tap("Play with these");
  EXPECT_EQ(submitted, 1);
  Await(provider->LoadAsync());
  EXPECT_EQ(TargetsOf({*provider->GetNextRoundElements(), *provider->GetNextRoundElements(),
                       *provider->GetNextRoundElements()}),
            "pig dog pig");
}

class Quiz : public RoundFlowController {
  void OnGameStartVisit() override { LeaveGameStart(); }
  void OnFinishCorrectEvent() override { LeaveRoundStart(); }
};

using WordGameTest = MinigameTest;

TEST_F(WordGameTest, AGamePlaysTheWordsOfItsLesson) {
  const auto build = [](Scene& scene) {
    const auto game = scene.Add<Minigame>("Quiz");
    game->Add<Quiz>();
    Rounds::Words(*game, {.decoys = 3});
  };
  using enum PhonemeKey;
  const MinigameLessonStep step{.literacyContent = GameWordsContent{{}, {S}, {}, {A1, I1, P, T}, 3, 3}};
  Open(+build, WithoutTutorial, [&] { Lessons::lessonStepVariable->value()->SetLessonStepData(step); });
  std::set<std::string> asked;
  for (int i = 0; i < 3 && WaitForTask(); ++i) {
    asked.insert(game->GetBelow<MinigameContentProviderBase>()->targetWord());
    game->GetBelow<Quiz>()->CorrectEvent();
  }
  EXPECT_EQ(asked.size(), 3u);
  for (const std::string& word : asked) EXPECT_EQ(word.find_first_not_of("satip"), word.npos) << word;
}

TEST_F(WordGameTest, SurpriseWordsNeedNoList) {
  Play([](Scene& scene) {
    const auto game = scene.Add<Minigame>("Quiz");
    game->Add<Quiz>();
    Rounds::WordsOrOwnList(*game);
  });
  Run(2);
  Press("Surprise words");
  Enter();
  ASSERT_TRUE(WaitForTask());
  EXPECT_FALSE(the<MinigameContentProviderBase>().targetWord().empty());
}

}  // namespace
}  // namespace Tandrel
