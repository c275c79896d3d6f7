#include "minigame/Rounds.h"

#include "engine/core/Scene.h"
#include "engine/core/Template.h"
#include "engine/ui/Button.h"
#include "literacy/curriculum/ScriptedLevel.h"
#include "minigame/ui/screens/MinigameContentModeUI.h"
#include "minigame/ui/screens/MinigameWordListCreatorUI.h"
#include "progress/CurriculumSources.h"
#include "progress/LessonPosition.h"
#include "progress/MinigameVariables.h"

namespace Tandrel::Rounds {

namespace {

constexpr SearchParameter spoken{.hasAudio = true}, spokenAndShown{.hasAudio = true, .hasImage = true};

/// The difficulty of the next word: random, from a quarter of the learner's literacy adaptiveness up to it.
/// So a good reader leaves the first short words behind, but goes on meeting every spelling since.
class WordDifficulty : public FloatCustomVariable {
  float GetValue() override {
    constexpr float beginners = .25f, lastTaught = .99f;
    const float hardest = std::clamp(MinigameVariables::literacyAdaptiveness->value(), beginners, lastTaught);
    return Random::Range(hardest / 4, hardest);
  }
};
const AssetOf<WordDifficulty> wordDifficulty("Word difficulty");

template <class Provider>
Ref<Provider> AddProvider(Builder& game, const Size& size) {
  const Ref<Provider> provider = game.Add<Provider>();
  provider->targetPerRound = size.targets;
  provider->decoyPerRound = size.decoys;
  return provider;
}

void Configure(GameWordsPopulatorBase& populator, const Size& size) {
  populator.builder = {size.targets, size.decoys};
  populator.shouldGetGameWordsByDifficultyValue = MinigameVariables::shouldUseLiteracyAdaptiveness;
  populator.gameWordDifficultyValue = wordDifficulty;
  populator.hasSpareDecoys = true;
  populator.keepsToKnownSpellings = true;
  populator.prefersNeighbours = true;
}

template <class Populator>
Ref<Populator> AddPopulator(Builder& game, const Size& size) {
  const Ref<Populator> populator = game.Add<Populator>();
  Configure(*populator, size);
  return populator;
}

TEMPLATE(randomWords, GameWordsPopulator& populator) { Configure(populator, {}); }
TEMPLATE(listedWords, GameWordsExplicitPopulator&) {}

/// Leads through the content-mode screen and, if a word list is chosen there, through the word-list creator.
class ContentModeQuestion : public MinigameModule {
 public:
  ContentModeQuestion() {
    _creator->canvas()->Named("Back to the choice").At(TopLeft).Add<IconButton>("back")->onClicked +=
        {this, &ContentModeQuestion::Ask};
  }

 private:
  void OnEnableModule() override {
    const Ref<Node> step = _flow->contentModeScreen;
    Listen(step->onVisit, &ContentModeQuestion::Ask);
    Listen(_modes->onRandomWordsButtonClicked, [=] { step->Next(); });
    Listen(_modes->onWordListButtonClicked, [this] {
      _modes->Hide();
      _creator->Show();
    });
    Listen(_creator->onSubmit, [=] { step->Next(); });
    Listen(step->onLeave, [this] {
      _modes->Hide();
      _creator->Hide();
    });
  }
  void Ask() {
    _creator->Hide();
    _modes->Show();
  }

  Needs<MinigameFlow> _flow{*this};
  const Ref<MinigameContentModeUI> _modes = Add<MinigameContentModeUI>();
  const Ref<MinigameWordListCreatorUI> _creator = Add<MinigameWordListCreatorUI>();
};

/// Stands in for the lesson where a narrated game is opened alone.
class FirstNarratedStep : public Component, public ILoadable {
  Task<> LoadAsync() override {
    const auto provider = Get<NarrativeMinigameContentProvider>();
    if (provider->roundsCount() > 0 || LessonPosition::isLessonRunning->value()) co_return;
    co_await curriculumContent->LoadAsync();
    if (!provider || !curriculumContent->curriculum()) co_return;
    const std::optional<LessonStep> step = Find(*curriculumContent->curriculum());
    if (!step) co_return;
    co_await narrativeMinigameAudioDirectory->LoadAudios(step->GetAssetKeySet());
    if (provider) provider->SetContentSet(step->As<NarrativeMinigameLessonStep>()->contents);
  }
  std::string description() const override { return {}; }

  std::optional<LessonStep> Find(const Curriculum& curriculum) const {
    for (int level = 0; level < curriculum.levelCount(); ++level) {
      if (!dynamic_cast<const ScriptedLevel*>(&curriculum.GetLevel(level))) continue;
      for (int lesson = 0; lesson < curriculum.GetLevel(level).lessonCount(); ++lesson) {
        for (const LessonStep& step : curriculum.GetLesson(level, lesson).steps) {
          if (step.As<NarrativeMinigameLessonStep>() &&
              "Narrative" + step.selectionString() == scene().name())
            return step;
        }
      }
    }
    return {};
  }
};

}  // namespace

Ref<LettersTargettingMinigame> Letters(Builder& game, Size size) {
  return AddProvider<LettersTargettingMinigame>(game, size);
}

Ref<LumaglyphCharactersTargettingMinigame> Sounds(Builder& game, Size size) {
  return AddProvider<LumaglyphCharactersTargettingMinigame>(game, size);
}

Ref<NonLiteracyTargettingMinigame> Things(Builder& game, GameElementSet things, Size size) {
  const auto provider = AddProvider<NonLiteracyTargettingMinigame>(game, size);
  provider->gameElements = std::move(things);
  return provider;
}

Ref<GameWordsPopulator> Words(Builder& game, Size size) {
  const auto populator = AddPopulator<GameWordsPopulator>(game, size);
  populator->searchParameter = spoken;
  populator->decoyPopulator = std::make_shared<WordOrAudioDecoyPopulatorStrategy>();
  return populator;
}

void WordsOrOwnList(Builder& game) {
  game.Add<MinigameContentMode>();
  game.Add<MinigameVariableContentProvider>()->contentProviderTemplates = {randomWords, listedWords};
  game.Add<ContentModeQuestion>();
}

Ref<GameWordsPopulator> Pictures(Builder& game, Size size) {
  const auto populator = AddPopulator<GameWordsPopulator>(game, size);
  populator->searchParameter = spokenAndShown;
  populator->decoyPopulator = std::make_shared<ImageDecoyPopulatorStrategy>();
  return populator;
}

Ref<HybridGameWordsPopulator> WordsOrPictures(Builder& game, Size size) {
  const auto populator = AddPopulator<HybridGameWordsPopulator>(game, size);
  populator->searchParameterA = spoken;
  populator->decoyPopulatorA = std::make_shared<WordOrAudioDecoyPopulatorStrategy>();
  populator->searchParameterB = spokenAndShown;
  populator->decoyPopulatorB = std::make_shared<ImageDecoyPopulatorStrategy>();
  return populator;
}

Ref<FirstPhonemeGameWordsPopulator> FirstSounds(Builder& game, IntReference targets, IntReference sounds) {
  const auto populator = AddPopulator<FirstPhonemeGameWordsPopulator>(game, {targets});
  populator->phonemeKeysPerRound = sounds;
  return populator;
}

Ref<NarrativeMinigameContentProvider> Narrated(Builder& game) {
  const auto provider = game.Add<NarrativeMinigameContentProvider>();
  provider->populator = provider->Attach<FirstNarratedStep>();
  return provider;
}

}  // namespace Tandrel::Rounds
