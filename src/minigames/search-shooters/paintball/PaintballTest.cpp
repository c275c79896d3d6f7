#include "engine/test/Finger.h"
#include "foundation/collections/ListExtensions.h"
#include "literacy/curriculum/LessonStep.h"
#include "minigames/search-shooters/aiming/test/AimingTest.h"
#include "minigames/search-shooters/paintball/Boat.h"
#include "minigames/search-shooters/paintball/PaintballControllers.h"
#include "progress/LessonPosition.h"
#include "progress/MinigameVariables.h"

namespace Tandrel::Paintball {

class PaintballTest : public Aiming::AimingTest {
 protected:
  Ref<GameTarget> right() const { return targets().targets().at(0); }
  Ref<GameTarget> decoy() const { return targets().decoys().at(0); }

  /// Aims at that boat once all lie still, so that no other is in the way.
  void Paint(const Ref<GameTarget>& boat) {
    Hold();
    WaitForCalm();
    AimAt(boat);
    LetGo();
  }

  /// Lets each boat reach its berth. Left to roam, they might not all lie still before the time is up.
  void WaitForCalm() {
    MinigameRoamingAIAgent2DGroup& boats = the<MinigameRoamingAIAgent2DGroup>();
    const FloatReference usual = std::exchange(boats.agentMoveChance, 1.f);
    RunUntil([&] {
      return std::ranges::all_of(
          boats.agents(), [](const auto& boat) { return boat->state == SimpleAIAgent2D::State::Idle; });
    });
    boats.agentMoveChance = usual;
  }

  Children children() {
    const auto paintLeftmost = [this] {
      WaitForCalm();
      Paint(std::ranges::min(targets().allTargets(), {},
                             [](const auto& boat) { return boat->object().position().x; }));
    };
    return {.reader = [this] { Paint(right()); },
            .stubborn = paintLeftmost,
            .guesser =
                [this] {
                  const auto boats = targets().allTargets();
                  Paint(RandomItem(boats));
                },
            .follower = [this] { Paint(IsHandShown() ? right() : decoy()); },
            .waitForTurn = [this] { return WaitForDisk(); }};
  }

  /// Holds the boats where the test puts them: the right one in the middle, with a decoy to its right.
  void Anchor() {
    the<MinigameRoamingAIAgent2DGroup>().Stop();
    the<MinigameObstacles>().DespawnAll();
    for (const Ref<GameTarget>& boat : targets().allTargets()) boat->object().position({30, 0});
    right()->object().position({0, 2});
    decoy()->object().position({3.2f, 2});
  }
};

TEST_F(PaintballTest, EveryFormIsPlayedToItsEndWithEitherHand) {
  for (const std::string scene : {"WordPaintball", "LetterPaintball", "CharacterPaintball", "FunPaintball"}) {
    SCOPED_TRACE(scene);
    hand = hand == InputOrientation::Left ? InputOrientation::Right : InputOrientation::Left;
    Open(scene, WithoutTutorial, [&] { game->timer->mainDuration = std::chrono::seconds(25); });
    ASSERT_TRUE(WaitForDisk());
    Paint(decoy());
    int painted = 0;
    for (; WaitForDisk(); ++painted) Paint(right());
    const auto stats = Finish();
    EXPECT_GT(painted, 2);
    EXPECT_EQ(std::pair(stats.totalCorrectCount, stats.totalErrorCount), std::pair(painted - 1, 1))
        << "The hand has shown the first";
  }
}

TEST_F(PaintballTest, ReadingPaysInWordPaintball) { ExpectThatReadingPays("WordPaintball", children()); }
TEST_F(PaintballTest, ReadingPaysInLetterPaintball) { ExpectThatReadingPays("LetterPaintball", children()); }
TEST_F(PaintballTest, ReadingPaysInCharacterPaintball) {
  ExpectThatReadingPays("CharacterPaintball", children());
}

TEST_F(PaintballTest, AChildWhoReadsFiveWordsFirstIsNotInterrupted) {
  MinigameVariables::gamingAdaptiveness->value(1);
  Open("WordPaintball", WithoutTutorial, [&] { game->timer->SetActive(false); });
  while (WaitForDisk() && targets().allTargets().size() < 5) Paint(right());
  Run(5 * 5);
  EXPECT_FALSE(game->flow->helpScreen->isOnStack());
  Run(15);
  EXPECT_TRUE(game->flow->helpScreen->isOnStack());

  game->flow->helpScreen->PopUntilRemoved();
  WaitForDisk();
  Hold();
  AimAt(decoy());
  EXPECT_FALSE(RunUntil([] { return IsSaid("aiming.letgo.1"); }, 5 * 5)) << "It may hold the ring meanwhile";
}

TEST_F(PaintballTest, TheFirstBoatToRoamIsNotAlwaysTheRightOne) {
  Open("LetterPaintball");
  WaitForDisk();
  const RoundElements round{.targets = {{right()->gameElement(), {decoy()->gameElement()}}}};
  std::set<bool> isRight;
  for (int rounds = 0; rounds < 30; ++rounds) {
    the<PaintballGameLogic>().SetupRound(round);
    isRight.insert(the<MinigameRoamingAIAgent2DGroup>().agents().front()->Get<GameTarget>()->isRightTarget);
  }
  EXPECT_EQ(isRight.size(), 2u);
}

TEST_F(PaintballTest, ALessonOfTwoLettersShowsOnlyThose) {
  const std::vector taught{LetterKey::S, LetterKey::A};
  OpenInLesson("LetterPaintball",
               TandrelDatabase::MinigameLessonStep{.literacyContent = LettersContent{taught}});
  while (WaitForDisk()) {
    ASSERT_EQ(targets().allTargets().size(), 2u);
    for (const auto& boat : targets().allTargets())
      EXPECT_TRUE(Contains(taught, boat->gameElement()->letterKey));
    Paint(right());
  }
  Finish();
  EXPECT_EQ(stepsEnded, 1);
}

TEST_F(PaintballTest, WithoutRoundsTheLessonGoesOn) {
  Play([](Scene&) {});
  TandrelBackend::LessonPosition::isLessonRunning->value(true);
  app.scenes.LoadBeside("NarrativeLetterPaintball");
  app.Frame();
  Enter(WithTutorial);
  EXPECT_TRUE(RunUntil([&] { return stepsEnded == 1; }));
  EXPECT_EQ(TakeErrors(), 1);
}

TEST_F(PaintballTest, AShotIsJudgedByWhatItHitsAndHowNearItLands) {
  enum Verdict { None, Correct, Error, CloseMiss };
  const struct {
    const char* what;
    Vec2 ring;
    std::optional<Vec2> cover;
    Verdict verdict;
  } shots[] = {{"water near the boat", {-3, 2}, {}, CloseMiss},
               {"water far from it", {-4.5f, 2}, {}, Error},
               {"the decoy beside it", {2.6f, 2}, {}, Error},
               {"cover beside it", {-2.4f, 1}, Vec2{-2.4f, 2.6f}, Error},
               {"cover in front of it", {0, 1}, Vec2{0, 2}, Correct}};

  Open("LetterPaintball", WithoutTutorial, [&] { game->timer->SetActive(false); });
  Verdict verdict = None;
  the<MinigameLifecycle>().onCorrectEvent += [&] { verdict = Correct; };
  the<MinigameLifecycle>().onErrorEvent += [&] { verdict = Error; };
  the<MinigameLifecycle>().onCloseMissEvent += [&] { verdict = CloseMiss; };
  int prompts = 0;
  game->flow->roundPrompt->onVisit += [&] { ++prompts; };
  WaitForDisk();
  for (const auto& shot : shots) {
    SCOPED_TRACE(shot.what);
    Anchor();
    if (shot.cover) the<MinigameObstacles>().Spawn({*shot.cover});
    verdict = None;
    prompts = 0;
    Shoot(Mark::InWorld(shot.ring));
    EXPECT_EQ(verdict, shot.verdict);
    EXPECT_FALSE(disk().IsInteractable());
    WaitForDisk();
    EXPECT_EQ(prompts, shot.verdict != CloseMiss);
    EXPECT_EQ(IsHandShown(), shot.verdict == Error);
  }
}

TEST_F(PaintballTest, AFingerThatRestsOnTheDiskIsToldToSlide) {
  Open("LetterPaintball");
  WaitForDisk();
  targets().ShowAllTargets(false);
  Hold();
  EXPECT_TRUE(RunUntil([] { return IsSaid("aiming.slide.1"); }, 25));
}

TEST_F(PaintballTest, TapsAreNoAnswersAndBringTheSlide) {
  Open("LetterPaintball");
  int answers = 0;
  the<MinigameLifecycle>().onErrorEvent += [&] { ++answers; };
  the<MinigameLifecycle>().onCloseMissEvent += [&] { ++answers; };
  WaitForDisk();
  Anchor();

  Finger::Tap(right()->object().position().xy());
  Run(.1f);
  EXPECT_TRUE(IsHandShown());
  Finger::Tap(disk());
  Run(.1f);
  EXPECT_TRUE(IsSaid("aiming.slide.1"));
  Hold();
  LetGo();
  EXPECT_TRUE(disk().IsInteractable());

  // A slow tap arms the disk, and its paint lands on the boat that happens to lie above it.
  for (const Ref<GameTarget>& boat : {decoy(), right()}) {
    finger.Press(disk());
    Run(.25f);
    boat->object().position(the<MinigameInputLollipopUI>().orientationLookup[hand]->reticleWorldPosition());
    LetGo();
    EXPECT_TRUE(disk().IsInteractable());
    Anchor();
  }

  Hold();
  AimAt(decoy());
  game->flow->gamePause->Push();
  Run(.1f);
  finger.Release();
  game->flow->gamePause->PopUntilRemoved();
  Run(1);
  EXPECT_TRUE(disk().IsInteractable());
  EXPECT_EQ(answers, 0);
}

TEST_F(PaintballTest, AFingerThatComesDuringThePromptCounts) {
  Open("LetterPaintball");
  RunUntil([&] { return game->flow->roundPrompt->isCurrent(); });
  finger.Press(disk());
  WaitForDisk();
  Anchor();
  Run(.3f);
  AimAt(right());
  LetGo();
  EXPECT_EQ(the<PaintballGameLogic>().hitTarget(), right());
}

TEST_F(PaintballTest, APicturePromptHidesTheBoatsUntilTheChildAims) {
  Open("FunPaintball");
  WaitForDisk();
  Run(3);
  EXPECT_EQ(right()->opacity(), 0);
  Hold();
  EXPECT_FALSE(game->flow->roundPrompt->isOnStack());
  EXPECT_EQ(right()->opacity(), 1);

  WaitForCalm();
  AimAt(decoy());
  LetGo();
  WaitForDisk();
  EXPECT_FALSE(IsHandShown()) << "It would point at a boat that can't be seen";
  Run(4);
  Hold();
  EXPECT_TRUE(IsHandShown());
}

TEST_F(PaintballTest, TheTutorialShowsHowAgainAndEndsWithTheRightSail) {
  for (const std::string scene : {"WordPaintball", "FunPaintball"}) {
    SCOPED_TRACE(scene);
    Open(scene, WithTutorial);
    const auto isRingOnSail = [&] {
      const LollipopUI& lollipop = *the<MinigameInputLollipopUI>().orientationLookup[hand];
      return Length(lollipop.reticleWorldPosition() - right()->object().position()) < .5f;
    };
    EXPECT_TRUE(RunUntil(isRingOnSail));
    EXPECT_FALSE(disk().IsInteractable());
    WaitForDisk();
    EXPECT_TRUE(RunUntil([&] { return IsSaid("paintball.start.1"); }));
    EXPECT_FALSE(disk().IsInteractable());

    WaitForDisk();
    for (int taps = 0; taps < 2; ++taps) Finger::Tap(right()->object().position().xy());
    Run(.1f);
    EXPECT_TRUE(IsHandShown());
    EXPECT_FALSE(game->flow->roundPrompt->isOnStack()) << "Its board would cover the slide";
    Paint(decoy());
    EXPECT_TRUE(IsHandShown());
    WaitForDisk();
    Shoot(Mark(right()).Shifted({0, 210}));  // a close miss
    EXPECT_TRUE(IsHandShown());
    WaitForDisk();
    Paint(right());
    EXPECT_TRUE(WaitForTutorialEnd());
    EXPECT_TRUE(targets().IsAllTargetsOffscreen());
  }
}

TEST_F(PaintballTest, ANarratedGamePlaysItsRoundsAndAnErrorNamesTheDecoy) {
  for (const std::string scene : {"NarrativeLetterPaintball", "NarrativeCharacterPaintball"}) {
    SCOPED_TRACE(scene);
    Open(scene);
    int prompts = 0, painted = 0;
    game->flow->roundPrompt->onVisit += [&] { ++prompts; };
    WaitForDisk();
    const Ref<GameTarget> last = targets().decoys().back();
    Paint(last);
    ASSERT_TRUE(last->gameElement()->audio);
    EXPECT_EQ(AudioChannel::GetVOXAudioSource()->clip(), last->gameElement()->audio);
    EXPECT_TRUE(IsHandShown());
    for (; WaitForDisk(); ++painted) Paint(right());
    const int rounds = the<MinigameContentProviderBase>().roundsCount();
    EXPECT_EQ(std::pair(painted, prompts), std::pair(rounds, rounds));
    const auto isSoundSaid = [] {
      const Ref<AudioClip> clip = AudioChannel::GetVOXAudioSource()->clip();
      return clip && clip->name().starts_with("phonemes.");
    };
    EXPECT_TRUE(RunUntil(isSoundSaid, 6)) << "The ending names what was found, and asks for nothing";
    Finish();
  }
}

TEST_F(PaintballTest, NoOrderOfTapsAndPausesStopsTheGame) {
  for (const std::string scene : {"WordPaintball", "FunPaintball"}) {
    SCOPED_TRACE(scene);
    Open(scene);
    for (unsigned seed = 0; seed < 8 && WaitForDisk(); ++seed) {
      hand = the<MinigameInputDiskUI>().orientatedInput() ? the<MinigameInputDiskUI>().orientation() : hand;
      Hold();
      AimAt(seed % 2 ? right() : decoy());
      finger.Release();
      PlayWildly(3, seed);
    }
    Finish();
  }
}

}  // namespace Tandrel::Paintball
