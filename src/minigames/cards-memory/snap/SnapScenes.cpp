#include "app-frame/scenery/Moving.h"
#include "engine/core/Scene.h"
#include "engine/drawing/Particles.h"
#include "engine/drawing/SkeletonAnimation.h"
#include "engine/drawing/Sprite.h"
#include "engine/ui/Image.h"
#include "minigame/Minigame.h"
#include "minigame/Rounds.h"
#include "minigame/framework/LerpVariables.h"
#include "minigame/models/MinigameAdaptiveness.h"
#include "minigames/cards-memory/snap/SnapControllers.h"
#include "progress/MinigameVariables.h"

namespace Tandrel::Snap {

namespace {

constexpr int wordsInAGame = 8;
constexpr std::chrono::seconds timeToReadAWord{18};
constexpr int overAllCards = SnapCardPilesManager::openCardOrder + 1;

TEMPLATE(pictureCard, SnapImageCard&) {}
TEMPLATE(wordCard, SnapLumaglyphCard&) {}

const AssetOf<SimpleSpawner> pictures("Snap pictures", [](auto& cards) { cards.templates = {pictureCard}; });
const AssetOf<SimpleSpawner> words("Snap words", [](auto& cards) { cards.templates = {wordCard}; });
const AssetOf<SnapPileSpawnerConfiguration> twoPictures("Snap with two pictures", [](auto& piles) {
  piles.pileSpawners = {pictures, pictures};
});
const AssetOf<SnapPileSpawnerConfiguration> pictureAndWord("Snap with picture and word", [](auto& piles) {
  piles.pileSpawners = {pictures, words};
});

/// A child who plays well waits longer for the pair.
const AssetOf<IntMinMaxLerpVariable> longestWait("Snap longest wait", [](auto& cards) {
  cards.lerp = {5, 8, MinigameVariables::gamingAdaptiveness};
});

const AssetOf<IncrementalIntValueSource> cardOrder("Snap card order", [](auto& order) {
  order.startingValue = 2;
  order.incrementValue = 1;
});
const AssetOf<RandomFloatValueSource> toss("Snap toss", [](auto& angle) {
  angle.minimumValue = -14;
  angle.maximumValue = 14;
});
const AssetOf<IncrementalFloatValueSource> learnerFan("Snap learner's fan", [](auto& angle) {
  angle.startingValue = -11;
  angle.incrementValue = 11;
});
const AssetOf<IncrementalFloatValueSource> opponentFan("Snap opponent's fan", [](auto& angle) {
  angle.startingValue = 12;
  angle.incrementValue = -4;
});

Ref<SceneObject> AddDrawPile(const Spot& spot) {
  const Ref<SceneObject> pile = spot.Add("Draw pile");
  for (const float depth : {.2f, .1f}) AddCardBack(pile->At({0, -depth}));
  return pile;
}

Ref<SnapCardPilesManager> AddPiles(Minigame& game, Ref<SnapPileSpawnerConfiguration> cards) {
  auto piles = game.Add<SnapCardPilesManager>();
  piles->object().bounds = Rect::Around({0, -.95f}, {7, 4.4f});
  piles->pileSpawnerConfig = cards;
  piles->cardPiles = {AddDrawPile(piles->At({-1.78f, -.95f})), AddDrawPile(piles->At({1.78f, -.95f}))};
  piles->discardPile = piles->At({5.75f, -.35f}).Add("Discard pile");
  piles->playerPiles = {piles->At({0, -5.95f}).Add("Learner's pile"),
                        piles->At({-6.1f, -.35f}).Add("Opponent's pile")};
  piles->incrementalCardSortingOrder = cardOrder;
  piles->randomDiscardZRotation = toss;
  piles->incrementalStackZRotation = {learnerFan, opponentFan};
  return piles;
}

void AddCabin(Minigame& game, SnapGameLogic& rules) {
  game.backdrop->At(Centre).Add<Image>("snap-table", 1500);
  auto lantern = game.backdrop->At(Centre, {440, 535}).Add<Image>("lantern", 270);
  lantern->rect().pivot = {.5f, 1};
  lantern->Attach<Moving>(afloat);

  auto octopus = game.At({0, 3.02f}).Add<SkeletonAnimation>("octopus", 4.23f);
  octopus->Get<SortingGroup>()->order = overAllCards;
  octopus->SetAnimation("idle", true);
  const auto act = [=](const char* animation) -> Event<> {
    return {octopus, [=] { octopus->Act(animation); }};
  };
  rules.onCorrectSnap.Merge(act("gasp"));
  rules.onPileLeaves.Merge(act("gather"));

  auto sparkle = game.At({0, -.9f}).Add<Particles>(ParticleStyles::sparkle);
  sparkle->order = overAllCards + 1;
  rules.onCorrectSnap += {sparkle, [=] { sparkle->Play(); }};
}

Ref<Minigame> AddSnap(Scene& scene, std::string title, Ref<SnapPileSpawnerConfiguration> cards) {
  auto game = scene.Add<Minigame>(std::move(title));
  game->info->promptMode = MinigamePromptMode::Custom;
  game->Add<SnapMinigameUI>();
  game->Add<MinigameHandUI>()->handOffset = {30, -40};

  auto data = game->Add<SnapMinigameData>();
  data->maximumDrawableElementsBeforeASnap = longestWait;
  data->cardPilesManager = AddPiles(*game, cards);
  AddCabin(*game, *game->Add<SnapGameLogic>());
  game->Add<SnapMinigameController>();
  game->AddTutorial<SnapOnboardingController>();
  return game;
}

}  // namespace

SCENE(WordSnap) {
  auto game = AddSnap(scene, "Word Snap", pictureAndWord);
  game->Add<SnapAudio>("snap.wordpair.1");
  game->Explain("snap.wordhelp.1");
  game->OfferHelp(timeToReadAWord);
  game->Add<MinigameLiteracyAdaptivenessDriver>();
  Rounds::Pictures(*game, {.targets = wordsInAGame});
}

SCENE(PictureSnap) {
  auto game = AddSnap(scene, "Picture Snap", twoPictures);
  game->Add<SnapAudio>("snap.picturepair.1");
  game->Explain("snap.picturehelp.1");
  game->OfferHelp();
  Rounds::Pictures(*game, {.targets = wordsInAGame})->shouldGetGameWordsByDifficultyValue = false;
}

}  // namespace Tandrel::Snap
