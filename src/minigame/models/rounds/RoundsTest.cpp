#include "engine/test/TestApp.h"
#include "minigame/models/rounds/GameTarget.h"
#include "minigame/models/rounds/MinigameContentProvider.h"

namespace Tandrel {
namespace {

GameElementRef Word(std::string_view spelling) {
  return MakeGameElement({.gPCText = GPCText::Parse(spelling)});
}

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

}  // namespace
}  // namespace Tandrel
