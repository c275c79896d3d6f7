#include "engine/drawing/Sprite.h"
#include "engine/test/TestApp.h"
#include "literacy/lumaglyph/DelayedLumaglyph.h"
#include "literacy/lumaglyph/Lumaglyph.h"
#include "minigames/cards-memory/snap/sprite-cards/ChallengeGenerator.h"
#include "minigames/cards-memory/snap/sprite-cards/InGameElementsManager.h"
#include "minigames/cards-memory/snap/sprite-cards/ZRotateAnimation.h"

namespace Tandrel::Snap {

namespace {

Ref<ScriptableAnimation> MoveTo(Vec2 place) {
  const auto move = MakeAsset<MoveAnimation>("Move");
  move->duration = .3f;
  move->useCurrentAsStart = true;
  move->end = place;
  return move;
}

Ref<ScriptableAnimation> TurnTo(float degrees) {
  const auto turn = MakeAsset<ZRotateAnimation>("Turn");
  turn->duration = .2f;
  turn->useCurrentRotationAsStartRotation = true;
  turn->endZRotation = degrees;
  return turn;
}

TEMPLATE(spriteCard, Card& card) {
  card.frontSprite = FindPicture("card-front");
  card.backSprite = FindPicture("card-back");
  card.sprite->rect().size = {3, 4};
  card.animationController->defaultAnimationInfo.animationSequence = {TurnTo(30), MoveTo({0, 4})};
}
TEMPLATE(pictureView, Sprite&) {}
TEMPLATE(wordView, Lumaglyph& word) {
  word.Attach<DelayedLumaglyph>();
  word.Attach<MeshRendererSortingSettingsSetter>()->orderInLayer = 3;
}

GameElementRef Word(const char* gpcs, const char* picture) {
  return MakeGameElement({.gPCText = GPCText::Parse(gpcs), .image = FindPicture(picture)});
}

}  // namespace

class SpriteCardsTest : public TestApp {
 protected:
  SpriteCardsTest() {
    pictures->viewTemplate = pictureView;
    words->viewTemplate = wordView;
  }

  const Ref<CardImageViewProcessor> pictures = MakeAsset<CardImageViewProcessor>("Pictures");
  const Ref<CardLumaglyphViewProcessor> words = MakeAsset<CardLumaglyphViewProcessor>("Words");
  const GameElementRef cat = Word("c-c/a-a1/t-t", "cat"), dog = Word("d-d/o-o1/g-g", "dog");
};

TEST_F(SpriteCardsTest, ACardChangesItsFaceHalfwayThroughATurn) {
  const Ref<Card> card = Play([](Scene&) {})->Add(spriteCard);
  card->Reuse();
  bool isFaceUp = false;
  card->FlipFront(pictures, cat, [&] { isFaceUp = true; });
  Run(.1f);
  EXPECT_TRUE(card->IsAnimating());
  EXPECT_GT(card->object().position().y, .3f);
  EXPECT_EQ(card->sprite->picture(), card->backSprite);
  Run(.2f);
  EXPECT_TRUE(isFaceUp && !card->IsAnimating());
  EXPECT_EQ(card->object().position(), Vec3());
  EXPECT_EQ(card->sprite->picture(), card->frontSprite);
  const Ref<Sprite> view = card->object().children().at(0)->Get<Sprite>();
  EXPECT_EQ(view->picture(), cat->image);
  EXPECT_NEAR(view->size().x * view->object().localScale().x, 3 * .75f, .01f);

  card->FlipFront(words, dog);
  Run(.3f);
  EXPECT_FALSE(view);
  const Ref<Lumaglyph> word = card->GetBelow<Lumaglyph>();
  EXPECT_EQ(word->text(), "dog");
  EXPECT_EQ(word->order, 3);
  EXPECT_EQ(word->phonemeContainerAlpha(), 0);

  card->FlipBack();
  Run(.3f);
  EXPECT_TRUE(card->object().children().empty());
  EXPECT_EQ(card->sprite->picture(), card->backSprite);
}

TEST_F(SpriteCardsTest, ASnapTakesEveryCardOfTheDealToOnePlayer) {
  const Ref<Scene> scene = Play([](Scene&) {});
  Ref<InGameElementsManager> piles;
  {
    const Assembly assembly;
    piles = scene->Add<InGameElementsManager>();
    piles->cardPiles = {scene->At({-2, 0}).Add("Left"), scene->At({2, 0}).Add("Right")};
    piles->spawner->cardTemplate = spriteCard;
    piles->cardViewProcessors = piles->spawner->cardViewProcessors = {pictures, words};
  }
  piles->cardStockPileAnimationSequenceCollections[opponent].animations = {MoveTo({-6, 1})};
  piles->pileBuildingUpCount = 1;
  int revealed = 0, discarded = 0, buildUps = 0;
  piles->onCardRevealed += [&] { ++revealed; };
  piles->onCardDiscarded += [&] { ++discarded; };
  piles->onPileBuildingUp += [&] { ++buildUps; };
  const auto canSnap = MakeAsset<CanSnapValueSource>("Can snap");
  canSnap->AssignInGameElementsManager(piles);

  const auto generator = MakeAsset<ChallengeGenerator>("Challenges");
  generator->gameElementSet = {cat, dog};
  while (generator->Generate(false).size() < 3) continue;
  piles->Initialize(generator->challengeGenerated);
  piles->RevealCard();
  piles->RevealCard();  // while the first one turns
  Run(1);
  piles->Snap(learner);
  EXPECT_EQ(std::pair(revealed, canSnap->value()), std::pair(1, false));

  piles->RevealCard();
  Run(1);
  const Ref<PlayingCard> first = piles->activeCards().front();
  const Ref<SceneObject> firstView = *first->object().children().at(0);
  for (int draw = 0; draw < 2; ++draw) {  // the second finds the deck used up
    piles->RevealCard();
    Run(1);
  }
  EXPECT_EQ(std::tuple(revealed, discarded, buildUps, canSnap->value()), std::tuple(3, 0, 1, true));
  EXPECT_NEAR(first->object().angles().z, 30, .01f);
  EXPECT_EQ(firstView->parent(), piles->activeCards().back()->object()) << "views are used again";

  piles->Snap(opponent);
  Run(1);
  EXPECT_EQ(std::pair(discarded, canSnap->value()), std::pair(2, false));
  ASSERT_EQ(FindAll<Card>().size(), 3);
  for (const Ref<Card>& card : FindAll<Card>()) {
    EXPECT_LT(Length(card->object().position() - Vec3(-6, 1)), .01f);
  }
  piles->ForceCleanCardPiles();
  Run(.1f);
  EXPECT_TRUE(FindAll<Card>().empty());
}

}  // namespace Tandrel::Snap
