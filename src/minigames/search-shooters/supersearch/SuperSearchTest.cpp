#include "engine/drawing/Sprite.h"
#include "foundation/collections/ListExtensions.h"
#include "literacy/curriculum/LessonStep.h"
#include "minigames/search-shooters/aiming/test/AimingTest.h"
#include "minigames/search-shooters/supersearch/SuperSearchControllers.h"

namespace Tandrel::SuperSearch {

class SuperSearchTest : public Aiming::AimingTest {
 protected:
  SuperSearchGameLogic& logic() const { return the<SuperSearchGameLogic>(); }
  Ref<GameTarget> right() const { return targets().targets().at(0); }
  Ref<GameTarget> decoy() const { return targets().decoys().at(0); }
  bool arePicturesShown() const { return right()->object().activeSelf(); }

  Children children() {
    const auto xOf = [](const auto& picture) { return picture->object().position().x; };
    return {.reader = [this] { Shoot(right()); },
            .stubborn = [=, this] { Shoot(std::ranges::min(targets().allTargets(), {}, xOf)); },
            .guesser =
                [this] {
                  const auto pictures = targets().allTargets();
                  Shoot(RandomItem(pictures));
                },
            .follower = [this] { Shoot(IsHandShown() ? right() : decoy()); },
            .waitForTurn = [this] { return WaitForDisk(); }};
  }
};

TEST_F(SuperSearchTest, EveryFormIsPlayedToItsEndWithEitherHand) {
  for (const std::string scene : {"SuperSearch", "SoundSearch", "CharacterSearch"}) {
    SCOPED_TRACE(scene);
    hand = hand == InputOrientation::Left ? InputOrientation::Right : InputOrientation::Left;
    Open(scene, WithoutTutorial, [&] { game->timer->mainDuration = std::chrono::seconds(20); });
    ASSERT_TRUE(WaitForDisk());
    Shoot(decoy());
    int found = 0;
    for (; WaitForDisk(); ++found) Shoot(right());
    const auto stats = Finish();
    EXPECT_GT(found, 2);
    EXPECT_EQ(std::pair(stats.totalCorrectCount, stats.totalErrorCount), std::pair(found - 1, 1))
        << "The hand has shown the first";
  }
}

TEST_F(SuperSearchTest, ReadingPaysInSoundSearch) { ExpectThatReadingPays("SoundSearch", children()); }
TEST_F(SuperSearchTest, ReadingPaysInCharacterSearch) {
  ExpectThatReadingPays("CharacterSearch", children());
}

TEST_F(SuperSearchTest, AnEarlyLessonShowsOnlyItsSounds) {
  const std::vector taught{PhonemeKey::S, PhonemeKey::A1, PhonemeKey::T};
  for (const std::string scene : {"SoundSearch", "CharacterSearch"}) {
    SCOPED_TRACE(scene);
    stepsEnded = 0;
    OpenInLesson(scene,
                 TandrelDatabase::MinigameLessonStep{.literacyContent = LumaglyphCharactersContent{taught}});
    while (WaitForDisk()) {
      ASSERT_GT(targets().allTargets().size(), 1u);
      for (const auto& picture : targets().allTargets()) {
        EXPECT_TRUE(Contains(taught, picture->gameElement()->phonemeKey));
      }
      Shoot(right());
    }
    Finish();
    EXPECT_EQ(stepsEnded, 1);
  }
}

TEST_F(SuperSearchTest, TheFirstSoundOfTheWordIsRightEvenIfTheRoundLacksIt) {
  using enum PhonemeKey;
  Open("SoundSearch");
  const Target map{MakeGameElement({.gPCText = GPCText::Parse("m-m/a-a1/p-p")})};
  for (const auto& keys : {std::vector{S, M, T}, std::vector{S, T}}) {
    logic().SetupRound({.phonemeKeys = keys, .targets = {map}});
    EXPECT_EQ(right()->gameElement()->phonemeKey, M);
    EXPECT_EQ(targets().decoys().size(), 2u);
  }
}

TEST_F(SuperSearchTest, TheSmallestPictureIsRightNoMoreOftenThanAnother) {
  Open("CharacterSearch");
  WaitForDisk();
  const GameElementRef element = right()->gameElement();
  int smallest = 0;
  for (int rounds = 0; rounds < 400; ++rounds) {
    logic().SetupRound({.targets = {{element, {element, element, element}}}});
    const auto scale = [](const Ref<GameTarget>& picture) { return picture->object().localScale().x; };
    smallest += std::ranges::min(targets().allTargets(), {}, scale)->isRightTarget;
  }
  EXPECT_NEAR(smallest, 100, 40);
}

TEST_F(SuperSearchTest, MostPicturesAreLargeAndFaint) {
  Open("SuperSearch");
  const SuperSearchMinigameData& data = logic().data;
  const auto ranges = logic().CreateScaleRanges(100);
  EXPECT_NEAR(std::ranges::count(ranges, data.targetScaleMin, &SuperSearchGameLogic::ScaleRange::min), 14, 1);
  EXPECT_NEAR(std::ranges::count(ranges, data.targetScaleMax, &SuperSearchGameLogic::ScaleRange::max), 52, 1);
  EXPECT_EQ(logic().CalculateOpacityForScale(data.targetScaleMax), data.targetOpacityClampMin);
  EXPECT_EQ(logic().CalculateOpacityForScale(data.targetScaleMin), data.targetOpacityClampMax);
}

TEST_F(SuperSearchTest, AColourWordIsABlotOfThatColour) {
  Open("SuperSearch");
  WaitForDisk();
  right()->gameElement(MakeGameElement({.image = FindPicture("color-box"), .imageColor = Theme::leaf}));
  right()->opacity(1);
  Run(.1f);
  EXPECT_TRUE(std::ranges::any_of(right()->GetAllBelow<Sprite>(), [](const Ref<Sprite>& sprite) {
    return sprite->picture() == FindPicture("color-box") && sprite->color == Theme::leaf;
  }));
}

TEST_F(SuperSearchTest, ACloseMissBringsThePromptAndOnlyAnErrorTheHand) {
  Open("SuperSearch");
  int prompts = 0;
  WaitForDisk();
  game->flow->roundPrompt->onVisit += [&] { ++prompts; };
  for (const auto& picture : targets().decoys()) picture->object().position({30, 0});
  right()->object().position({0, 2});
  for (const auto& [x, isError] : {std::pair(-3.f, false), std::pair(-4.5f, true)}) {
    Shoot(Mark::InWorld(Vec2{x, 2}));
    WaitForDisk();
    EXPECT_EQ(IsHandShown(), isError);
  }
  EXPECT_EQ(prompts, 2);
}

TEST_F(SuperSearchTest, TheHelpWaitsAnewAfterAPauseAndLeavesOnlyTheRightPicture) {
  Open("SuperSearch");
  WaitForDisk();
  const size_t decoys = targets().decoys().size();
  const float opacity = decoy()->opacity();
  Run(7);
  game->flow->gamePause->Push();
  Run(.1f);
  EXPECT_FALSE(arePicturesShown());
  game->flow->gamePause->PopUntilRemoved();
  Run(7);
  EXPECT_TRUE(arePicturesShown());
  EXPECT_EQ(decoy()->opacity(), opacity);

  right()->opacity(0);
  Hold();
  EXPECT_TRUE(RunUntil([&] { return targets().decoys().size() == decoys - 1; }));
  EXPECT_TRUE(RunUntil([&] { return targets().decoys().empty(); }));
  EXPECT_GT(right()->opacity(), .1f);
  AimAt(right());
  LetGo();
  EXPECT_EQ(Finish().totalCorrectCount, 0) << "There was nothing else to pick";
}

TEST_F(SuperSearchTest, APicturePromptHidesTheSkyUntilTheChildAims) {
  Open("SuperSearch", WithoutTutorial, [&] { game->info->promptMode = MinigamePromptMode::Visual; });
  WaitForDisk();
  EXPECT_FALSE(arePicturesShown());
  Hold();
  EXPECT_TRUE(arePicturesShown());
  AimAt(right());
  LetGo();
  EXPECT_EQ(Finish().totalCorrectCount, 1);
}

TEST_F(SuperSearchTest, TheTutorialsShowHowAgainAndEndWithTheRightPicture) {
  for (const auto& [scene, firstLine] :
       {std::pair("SuperSearch", "search.start.1"), std::pair("NarrativeCharacterSearch", "search.start.1"),
        std::pair("SoundSearch", "search.sound-welcome.1")}) {
    SCOPED_TRACE(scene);
    Open(scene, WithTutorial);
    EXPECT_TRUE(RunUntil(IsHandShown));
    EXPECT_FALSE(disk().IsInteractable());
    WaitForDisk();
    ASSERT_FALSE(targets().decoys().empty());
    for (const auto& picture : targets().decoys()) picture->object().position({6, 2});
    right()->object().position({0, 2});
    Shoot(Mark::InWorld(Vec2{-2.6f, 2}));  // a close miss
    WaitForDisk();
    Shoot(decoy());
    EXPECT_FALSE(disk().IsInteractable());
    WaitForDisk();
    EXPECT_TRUE(IsHandShown());

    EXPECT_TRUE(RunUntil([&] { return IsSaid(firstLine); }, 45));
    WaitForDisk();
    Shoot(right());
    EXPECT_TRUE(WaitForTutorialEnd());
    EXPECT_TRUE(WaitForTask());
    EXPECT_TRUE(arePicturesShown());
  }
}

TEST_F(SuperSearchTest, ANarratedGamePlaysItsRoundsAndAsksEachOnce) {
  Open("NarrativeCharacterSearch");
  int prompts = 0, found = 0;
  game->flow->roundPrompt->onVisit += [&] { ++prompts; };
  WaitForDisk();
  Shoot(decoy());
  for (; WaitForDisk(); ++found) Shoot(right());
  const int rounds = the<MinigameContentProviderBase>().roundsCount();
  EXPECT_EQ(std::pair(found, prompts), std::pair(rounds, rounds));
  Finish();
}

TEST_F(SuperSearchTest, NoOrderOfTapsAndPausesStopsTheGame) {
  for (const std::string scene : {"SuperSearch", "SoundSearch"}) {
    SCOPED_TRACE(scene);
    Open(scene);
    for (unsigned seed = 0; seed < 8 && WaitForDisk(); ++seed) {
      hand = the<MinigameInputDiskUI>().orientatedInput() ? the<MinigameInputDiskUI>().orientation() : hand;
      Hold();
      AimAt(seed % 2 ? right() : targets().allTargets().back());
      finger.Release();
      PlayWildly(3, seed);
    }
    Finish();
  }
}

}  // namespace Tandrel::SuperSearch
