#include "app/gallery/Gallery.h"
#include "engine/core/Template.h"
#include "engine/data/Format.h"
#include "engine/sound/AudioSource.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"
#include "foundation/collections/ListExtensions.h"
#include "literacy/words/Words.h"
#include "minigame/Rounds.h"
#include "minigame/ui/screens/MinigameWordListCreatorUI.h"

namespace Tandrel {

namespace {

/// Shows a GameElement; `Assimilate` also plays its audio.
class TestGameElementDisplay : public Column {
 public:
  TestGameElementDisplay()
      : Column(0), _image(Size(170, 170).Add<Image>()), _text(Add<Label>("", Theme::heading)) {}

  void Show(const GameElement& element) {
    _image->SetActive(bool(element.image));
    _image->picture(element.image);
    _image->color = element.imageColor;
    _text->text(element.gPCText.isEmpty() ? " " : element.gPCText.text());
  }
  void Assimilate(const GameElement& element) {
    Show(element);
    _voice->clip(element.audio);
    _voice->Play();
  }

 private:
  const Ref<Image> _image;
  const Ref<Label> _text;
  const Ref<AudioSource> _voice = Attach<AudioSource>();
};

/// Shows a random one of its elements on a display.
struct TestRandomizer : Component {
  GameElementSet gameElements;
  Ref<TestGameElementDisplay> gameElementDisplay;

  void Random() {
    if (!gameElements.empty()) gameElementDisplay->Assimilate(*RandomItem(gameElements));
  }
};

/// Lists words that a learner at about that difficulty would get.
struct DifficultyValueTester : Label {
  DifficultyValueTester() : Label("", Theme::caption) { FetchGameWords(0); }

  void FetchGameWords(float change) {
    constexpr int fetchCount = 10;
    constexpr float spread = .03f;
    _difficultyValue = std::clamp(_difficultyValue + change, 0.f, 1.f);
    const GameWords all = TandrelDatabase::Words().Search(GameWordsQuery());
    GameWords listed;
    std::string lines;
    for (int i = 0; i < fetchCount; ++i) {
      const float wanted = _difficultyValue + Random::Range(-spread, spread);
      const GameWord& word = GetGameWordWithClosestDifficultyValue(all, wanted);
      if (Contains(listed, &word)) continue;
      listed.push_back(&word);
      lines += Format("Word: {0} | Difficulty Value: {1}\n", word.key, word.difficultyValue);
    }
    text(lines);
  }

 private:
  float _difficultyValue = 0;
};

TEMPLATE(letters, LettersTargettingMinigame& rounds) { rounds.decoyPerRound = 3; }
TEMPLATE(sounds, LumaglyphCharactersTargettingMinigame& rounds) { rounds.decoyPerRound = 3; }
TEMPLATE(words, GameWordsPopulator& rounds) {
  rounds.builder.decoyPerRound = 3;
  rounds.decoyPopulator = std::make_shared<WordOrAudioDecoyPopulatorStrategy>();
}
TEMPLATE(pictures, GameWordsPopulator& rounds) {
  rounds.builder.decoyPerRound = 3;
  rounds.searchParameter.hasImage = true;
  rounds.decoyPopulator = std::make_shared<ImageDecoyPopulatorStrategy>();
}
TEMPLATE(firstSounds, FirstPhonemeGameWordsPopulator& rounds) { rounds.builder.targetPerRound = 4; }
TEMPLATE(ownWords, GameWordsExplicitPopulator& rounds) { rounds.builder.targetPerRound = 4; }

/// Shows the elements of one round after another, for the chosen content mode.
class RoundTable : public Row {
 public:
  Ref<MinigameContentProviderBase> provider;
  Ref<TestRandomizer> randomizer;

  void Begin() { StartRoutine(Load()); }
  void Deal() {
    if (provider->isWaitingForRound()) return;
    const RoundElements round = provider->GetNextRoundElements().value();
    GameElementSet& elements = randomizer->gameElements = {};
    for (const auto& target : round.targets) elements.push_back(target.target);
    std::ranges::copy(round.targets[0].decoys, std::back_inserter(elements));
    for (int i = 0; i < int(_places.size()); ++i) _places[i]->Show(*ItemAt(elements, i));
    randomizer->gameElementDisplay->Assimilate(*elements[0]);
  }

 private:
  Routine Load() {
    co_await provider->LoadAsync();
    Deal();
  }
  Ref<TestGameElementDisplay> AddPlace() { return Size(220, 260).Add<TestGameElementDisplay>(); }

  const std::array<Ref<TestGameElementDisplay>, 4> _places{AddPlace(), AddPlace(), AddPlace(), AddPlace()};
};

}  // namespace

GALLERY_PAGE(Rounds, "game-die") {
  page.Attach<MinigameBehaviour>();
  const auto mode = page.Add<MinigameContentMode>();
  const auto provider = page.Add<MinigameVariableContentProvider>();
  provider->contentProviderTemplates = {pictures, words, letters, sounds, firstSounds, ownWords};
  const auto creator = page.Add<MinigameWordListCreatorUI>();

  const Ref<Column> card = page.Card("What a round is made of");
  const Ref<Grid> modes = card->Add<Grid>(3);
  const Ref<RoundTable> table = card->Add<RoundTable>();
  table->provider = provider;
  card->Add<Button>("Next round")->onClicked += {table, &RoundTable::Deal};
  const auto choose = [=](int index) {
    mode->modeIndex(index);
    table->Begin();
  };
  int index = 0;
  for (const char* name : {"Pictures", "Words", "Letters", "Sounds", "First sounds"}) {
    modes->Add<Button>(name, Theme::otherCompact)->onClicked += [=, index = index++] { choose(index); };
  }
  modes->Add<Button>("Own words", Theme::otherCompact)->onClicked += [=] {
    mode->modeIndex(index);
    creator->Show();
  };
  creator->onSubmit += [=] {
    creator->Hide();
    table->Begin();
  };
  creator->canvas()->At(TopLeft).Add<IconButton>("back")->onClicked += [=] {
    creator->Hide();
    choose(0);
  };

  const Ref<Column> tests = page.Card("One of them");
  table->randomizer = tests->Attach<TestRandomizer>();
  table->randomizer->gameElementDisplay = tests->Height(260).Add<TestGameElementDisplay>();
  tests->Add<Button>("Any", Theme::otherCompact)->onClicked += {table->randomizer, &TestRandomizer::Random};
  const auto tester = tests->Size(440, 230).Add<ScrollView>()->Add<DifficultyValueTester>();
  const Ref<Grid> steps = tests->Add<Grid>(2);
  steps->Add<Button>("Easier", Theme::otherCompact)->onClicked += [=] { tester->FetchGameWords(-.15f); };
  steps->Add<Button>("Harder", Theme::otherCompact)->onClicked += [=] { tester->FetchGameWords(.15f); };
  table->After(0, [=] { choose(0); });
}

}  // namespace Tandrel
