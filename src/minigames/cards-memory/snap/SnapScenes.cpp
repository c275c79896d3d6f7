#include "app-frame/scenery/Moving.h"
#include "engine/core/Scene.h"
#include "engine/drawing/Particles.h"
#include "engine/drawing/SkeletonAnimation.h"
#include "engine/drawing/Sprite.h"
#include "engine/ui/Image.h"
#include "literacy/lumaglyph/DelayedLumaglyph.h"
#include "literacy/lumaglyph/LumaglyphLayoutContainer.h"
#include "minigame/Minigame.h"
#include "minigame/Rounds.h"
#include "minigame/framework/LerpVariables.h"
#include "minigame/models/MinigameAdaptiveness.h"
#include "minigames/cards-memory/snap/SnapCardPilesManager.h"
#include "minigames/cards-memory/snap/SnapControllers.h"
#include "minigames/cards-memory/snap/sprite-cards/InGameElementsManager.h"
#include "minigames/cards-memory/snap/sprite-cards/ZRotateAnimation.h"
#include "progress/MinigameVariables.h"

namespace Tandrel::Snap {

namespace {

constexpr int wordsInAGame = 8;
constexpr std::chrono::seconds timeToReadAWord{18};
constexpr int overAllCards = SnapCardPilesManager::openCardOrder + 1;
constexpr Vec2 discardPlace{5.75f, -.1f}, learnerPlace{-3.3f, -5.95f}, opponentPlace{-6.1f, -.35f};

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
  angle.startingValue = 6;
  angle.incrementValue = -1;
});

/// Makes an animation step that carries a sprite card to `place` and turns it to `angle` on the way.
void FillFlight(ConcurrentAnimation& flight, Vec2 place, FloatReference angle) {
  const auto move = MakeAsset<MoveAnimation>(flight.name() + " move");
  move->useCurrentAsStart = true;
  move->end = place;
  move->duration = SnapCardJuice::discardDuration;
  move->easing = EaseType::EaseInOutSine;
  const auto turn = MakeAsset<ZRotateAnimation>(flight.name() + " turn");
  turn->endZRotation = angle;
  turn->duration = SnapCardJuice::revealDuration;
  flight.animations = {move, turn};
}

const AssetOf<ConcurrentAnimation> toDiscardPile("Snap to the discard pile", [](auto& flight) {
  FillFlight(flight, discardPlace, toss);
});
const AssetOf<ConcurrentAnimation> toLearner("Snap to the learner",
                                             [](auto& flight) { FillFlight(flight, learnerPlace, toss); });
const AssetOf<ConcurrentAnimation> toOpponent("Snap to the opponent",
                                              [](auto& flight) { FillFlight(flight, opponentPlace, toss); });

TEMPLATE(flatCard, Card& card) {
  card.frontSprite = FindPicture("card-front");
  card.backSprite = FindPicture("card-back");
  card.sprite->rect().size = SnapCard::size + Vec2(.08f, .08f);
  card.normalSortingOrder = 1;
  card.animatingSortingOrder = cardOrder;
  card.animationController->defaultAnimationInfo.animationSequence = {toDiscardPile};
}
TEMPLATE(pictureOnCard, Sprite&) {}
TEMPLATE(wordOnCard, SortingGroup& view) {
  view.Add<LumaglyphLayoutContainer>(GPCText(), 150)->lumaglyph->Attach<DelayedLumaglyph>()->isPlayOnStart =
      false;
}

const AssetOf<CardImageViewProcessor> pictureViews("Snap picture views",
                                                   [](auto& views) { views.viewTemplate = pictureOnCard; });
const AssetOf<CardLumaglyphViewProcessor> wordViews("Snap word views",
                                                    [](auto& views) { views.viewTemplate = wordOnCard; });
const AssetOf<GameConfiguration> pictureAndWordViews("Snap with picture and word views",
                                                     [](auto& configuration) {
                                                       configuration.cardViewProcessors = {pictureViews,
                                                                                           wordViews};
                                                     });

Ref<SceneObject> AddDrawPile(const Spot& spot) {
  const Ref<SceneObject> pile = spot.Add("Draw pile");
  for (const float depth : {.2f, .1f}) AddCardBack(pile->At({0, -depth}));
  return pile;
}

void AddDrawPiles(CardPiles& piles, const std::array<float, 2>& places = {-1.78f, 1.78f}) {
  piles.object().bounds = Rect::Around({0, -.95f}, {8, 4.4f});
  for (size_t i = 0; i < places.size(); ++i) piles.cardPiles[i] = AddDrawPile(piles.At({places[i], -.95f}));
}

Ref<CardPiles> AddSpritePiles(Minigame& game) {
  auto piles = game.Add<InGameElementsManager>();
  AddDrawPiles(*piles);
  piles->spawner->cardTemplate = flatCard;
  piles->cardViewProcessors = piles->spawner->cardViewProcessors = pictureAndWordViews->cardViewProcessors;
  piles->cardStockPileAnimationSequenceCollections[learner].animations = {toLearner};
  piles->cardStockPileAnimationSequenceCollections[opponent].animations = {toOpponent};
  cardOrder->Reset();
  return piles;
}

Ref<SnapCardPilesManager> AddPiles(Minigame& game) {
  auto piles = game.Add<SnapCardPilesManager>();
  piles->discardPile = piles->At(Vec3(discardPlace)).Add("Discard pile");
  piles->playerPiles = {piles->At(Vec3(learnerPlace)).Add("Learner's pile"),
                        piles->At(Vec3(opponentPlace)).Add("Opponent's pile")};
  piles->incrementalCardSortingOrder = cardOrder;
  piles->randomDiscardZRotation = toss;
  piles->incrementalStackZRotation = {learnerFan, opponentFan};
  return piles;
}

Ref<CardPiles> AddPictures(Minigame& game) {
  auto piles = AddPiles(game);
  AddDrawPiles(*piles);
  piles->pileSpawnerConfig = twoPictures;
  return piles;
}

/// The piles lie further apart, since a long word's card is wide.
Ref<CardPiles> AddPicturesAndWords(Minigame& game) {
  auto piles = AddPiles(game);
  AddDrawPiles(*piles, {-2.5f, 1.6f});
  piles->pileSpawnerConfig = pictureAndWord;
  return piles;
}

void AddCabin(Minigame& game, SnapGameLogic& rules) {
  game.backdrop->At(Centre).Add<Image>("snap-table", 1500);
  auto lantern = game.backdrop->At(Centre, {440, 535}).Add<Image>("lantern", 270);
  lantern->rect().pivot = {.5f, 1};
  lantern->Attach<Moving>(afloat);

  // The title hangs in front of his seat, so he lets himself down once it has gone.
  constexpr float seat = 3.02f, outOfSight = 11;
  auto octopus = game.At({0, outOfSight}).Add<SkeletonAnimation>("octopus", 4.23f);
  octopus->Get<SortingGroup>()->order = overAllCards;
  octopus->SetAnimation("idle", true);
  game.flow->titleScreen->onLeave +=
      {octopus, [=] {
         octopus->Animate({.seconds = .6f, .ease = EaseType::EaseOutCubic, .step = [=](float share) {
                             octopus->object().localPosition({0, Blend(outOfSight, seat, share)});
                           }});
       }};
  const auto act = [=](const char* animation) -> Event<> {
    return {octopus, [=] { octopus->Act(animation); }};
  };
  rules.onCorrectSnap.Merge(act("gasp"));
  rules.onPileLeaves.Merge(act("gather"));

  auto sparkle = game.At({0, -.9f}).Add<Particles>(ParticleStyles::sparkle);
  sparkle->order = overAllCards + 1;
  rules.onCorrectSnap += {sparkle, [=] { sparkle->Play(); }};
}

void AddSnap(Minigame& game, Ref<CardPiles> piles, int playerCount = 1) {
  game.info->promptMode = MinigamePromptMode::Custom;
  game.Add<SnapMinigameUI>(playerCount);
  game.Add<MinigameHandUI>()->handOffset = {30, -40};

  auto data = game.Add<SnapMinigameData>();
  data->maximumDrawableElementsBeforeASnap = ByAdaptiveness(5, 8);  // a good player waits longer
  data->cardPilesManager = piles;
  AddCabin(game, *game.Add<SnapGameLogic>());
  game.Add<SnapMinigameController>();
  game.AddTutorial<SnapOnboardingController>();
}

void PlayWithWords(Minigame& game, int maxLetters = 0) {
  game.Add<SnapAudio>("snap.wordpair.1");
  game.Explain("snap.wordhelp.1");
  game.OfferHelp(timeToReadAWord);
  game.Add<MinigameLiteracyAdaptivenessDriver>();
  const auto rounds = Rounds::Pictures(game, {.targets = wordsInAGame});
  if (maxLetters > 0) rounds->query = {.maxLetters = maxLetters};
}

void PlayWithPictures(Minigame& game, const char* help) {
  game.Add<SnapAudio>("snap.picturepair.1");
  game.Explain(help);
  game.OfferHelp();
  Rounds::Pictures(game, {.targets = wordsInAGame})->shouldGetGameWordsByDifficultyValue = false;
}

}  // namespace

SCENE(WordSnap) {
  auto game = scene.Add<Minigame>("Word Snap");
  AddSnap(*game, AddPicturesAndWords(*game));
  PlayWithWords(*game);
}

SCENE(SpriteCardSnap) {
  auto game = scene.Add<Minigame>("Flip Snap");
  AddSnap(*game, AddSpritePiles(*game));
  PlayWithWords(*game, 4);  // these cards are too narrow for more
}

SCENE(PictureSnap) {
  auto game = scene.Add<Minigame>("Picture Snap");
  AddSnap(*game, AddPictures(*game));
  PlayWithPictures(*game, "snap.picturehelp.1");
}

SCENE(SnapTwoPlayer) {
  auto game = scene.Add<Minigame>("Snap for Two");
  AddSnap(*game, AddPictures(*game), 2);
  PlayWithPictures(*game, "snap.twohelp.1");
}

}  // namespace Tandrel::Snap
