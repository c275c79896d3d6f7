#include <ranges>

#include "app-frame/audio/AudioChannel.h"
#include "app-frame/audio/BGMPlayer.h"
#include "engine/drawing/SkeletonAnimation.h"
#include "engine/drawing/Units.h"
#include "engine/drawing/View.h"
#include "engine/test/Finger.h"
#include "foundation/collections/ListExtensions.h"
#include "literacy/characters/SoundFriends.h"
#include "literacy/curriculum/LessonStep.h"
#include "minigame/models/MinigameComplexity.h"
#include "minigame/test/MinigameTest.h"
#include "minigames/cards-memory/fishing/FishingControllers.h"
#include "minigames/cards-memory/fishing/LetterFishingGameLogic.h"
#include "minigames/cards-memory/fishing/Motions.h"

namespace Tandrel::Fishing {

class FishingTest : public MinigameTest {
 protected:
  static FishingGameLogic& logic() { return *FindAny<FishingGameLogic>(); }
  DiskUI& disk() const { return *FindAny<MinigameInputDiskUI>()->orientationLookup[hand]; }

  static Ref<Fish> Swimming(bool isRight) {
    for (const Ref<Fish>& fish : logic().fishes() | std::views::reverse) {
      if (fish->enabled() && fish->isRightTarget == isRight) return fish;
    }
    return {};
  }

  /// The letters of the fish in the windows, with "*" for a fish without any and "_" for an empty window.
  static std::string Windows(int count) {
    std::string seen;
    for (int index = 0; index < count; ++index) {
      const Ref<Fish> fish = FindAny<Boat>()->window(index)->GetBelow<Fish>();
      seen += !fish ? "_" : fish->piece() ? fish->piece()->grapheme : "*";
    }
    return seen;
  }

  /// Holds the disk, and keeps the glass over the fish for so many frames, as far as the screen allows.
  void Aim(const Ref<Fish>& fish, int frames = 45) {
    finger.Press(disk());
    Run(.18f);
    const Rect screen = View::Current().area().Grown(-.2f);
    for (; frames > 0; --frames) {
      const Vec2 grip =
          fish->object().position().xy() + DiskFishingMechanic::GripOf(hand) / canvasUnitsPerFieldUnit;
      finger.MoveTo({std::clamp(grip.x, screen.min.x, screen.max.x), std::max(grip.y, screen.min.y)});
    }
  }
  void LetGo() {
    finger.Release();
    Run(.03f);
  }
  void Catch(const Ref<Fish>& fish) {
    ASSERT_TRUE(fish);
    Aim(fish);
    LetGo();
    EXPECT_TRUE(!fish->enabled() || game->timer->isCompleted());
  }

  bool WaitForDisk() {
    EXPECT_TRUE(RunUntil([&] { return !WaitForTask() || disk().IsInteractable(); }));
    return !isOver();
  }
  void WaitForLanding() {
    EXPECT_TRUE(RunUntil([] { return !FindAny<FishingRod>()->isCarrying(); }));
  }

  InputOrientation hand = InputOrientation::Right;
  Finger finger;
};

TEST_F(FishingTest, BothFormsArePlayedToTheirEndWithEitherHand) {
  for (const std::string scene : {"Fishing", "LetterFishing"}) {
    SCOPED_TRACE(scene);
    hand = scene == "Fishing" ? InputOrientation::Left : InputOrientation::Right;
    Open(scene);
    int right = 0, wrong = 0;
    while (WaitForDisk()) {
      const bool isWrong = Swimming(false) && (right + wrong) % 5 == 1;
      Catch(Swimming(!isWrong));
      ++(isWrong ? wrong : right);
    }
    EXPECT_EQ(Windows(2).find('_'), std::string::npos) << "The last catch is brought on board";
    const auto stats = Finish();
    EXPECT_GT(right, 9);
    EXPECT_EQ(std::pair(stats.totalCorrectCount, stats.totalErrorCount), std::pair(right, wrong));
  }
}

TEST_F(FishingTest, ReadingPaysInLetterFishing) {
  const auto swimming = [] {
    std::vector<Ref<Fish>> fishes = logic().fishes();
    std::erase_if(fishes, [](const Ref<Fish>& fish) { return !fish->enabled(); });
    return fishes;
  };
  const auto catchLeftmost = [&] {
    Catch(
        std::ranges::min(swimming(), {}, [](const Ref<Fish>& fish) { return fish->object().position().x; }));
  };
  const auto catchAny = [&] {
    const auto fishes = swimming();
    Catch(RandomItem(fishes));
  };
  const auto followGlow = [&] {
    const auto fishes = swimming();
    const auto glowing = std::ranges::find_if(fishes, [](const auto& fish) { return fish->body->isGlowing; });
    Catch(glowing == fishes.end() ? Swimming(false) : *glowing);
  };
  ExpectThatReadingPays("LetterFishing", {.reader = [&] { Catch(Swimming(true)); },
                                          .stubborn = catchLeftmost,
                                          .guesser = catchAny,
                                          .follower = followGlow,
                                          .waitForTurn = [&] { return WaitForDisk(); }});
}

TEST_F(FishingTest, ALessonsWordIsSpeltInAnyOrderAndMistakesBringHelp) {
  using enum LetterKey;
  using Sound = PhonemeKey;
  const GameWordsContent taught{
      {S, A, T, P, I, N}, {Sound::S, Sound::A1, Sound::T, Sound::P, Sound::I1, Sound::N}, {}, {}, 3, 3};
  OpenInLesson("LetterFishing", TandrelDatabase::MinigameLessonStep{.literacyContent = taught});
  ASSERT_TRUE(WaitForDisk());
  const GPCText word = FindAny<MinigameGPCBuilder>()->gpcText();
  const int count = int(word.count());
  const Ref<Fish> first = logic().fishes()[0], decoy = Swimming(false);
  for (const Ref<Fish>& fish : logic().fishes())
    EXPECT_TRUE(Contains(taught.mainPhonemeKeySet, fish->piece()->phoneme));

  for (const bool glows : {false, true}) {
    Catch(decoy);
    EXPECT_FALSE(disk().IsInteractable());
    EXPECT_TRUE(RunUntil([&] { return game->flow->roundPrompt->isCurrent(); }));
    WaitForDisk();
    WaitForLanding();
    EXPECT_EQ(first->body->isGlowing, glows);
    EXPECT_TRUE(decoy->boid->controller);
  }
  EXPECT_EQ(Windows(count), std::string(count, '_'));

  while (Swimming(true)) {
    WaitForDisk();
    Catch(Swimming(true));
    EXPECT_FALSE(first->body->isGlowing);
  }
  EXPECT_TRUE(RunUntil([] { return FindAny<Boat>()->angler->animation() == "Pull_LowKey"; }, 1));
  WaitForLanding();
  EXPECT_EQ(Windows(count), word.text());

  AudioClips heard, blended;
  for (const GPC& piece : word) blended.push_back(soundFriends->Item(piece.phoneme).soundAudio);
  blended.push_back(FindAny<MinigameTargetGameElement>()->targetGameElement()->audio);
  const Ref<AudioSource> voice = AudioChannel::GetVOXAudioSource(1);
  EXPECT_TRUE(RunUntil([&] {
    EXPECT_FALSE(disk().IsInteractable());
    if (voice->isPlaying() && (heard.empty() || heard.back() != voice->clip()))
      heard.push_back(voice->clip());
    return !first;
  }));
  EXPECT_EQ(heard, blended);
}

TEST_F(FishingTest, ADecoyFillsNoPlaceAndTwinsFillOneEach) {
  Open("LetterFishing");
  WaitForDisk();
  logic().SetupRound({.targets = {{MakeGameElement({.gPCText = GPCText::Parse("p-p/o-o1/p-p")})}}});
  const std::vector<Ref<Fish>> fishes = logic().fishes();
  fishes[3]->gameElement(fishes[1]->gameElement());
  for (const auto& [fish, windows] : {std::pair(3, "___"), {2, "p__"}, {0, "p_p"}, {1, "pop"}}) {
    WaitForDisk();
    Catch(fishes[fish]);
    WaitForLanding();
    EXPECT_EQ(Windows(3), windows);
  }
}

TEST_F(FishingTest, NothingIsHookedByATapTooEarlyOrUnderAPause) {
  OpenAt("Fishing", MinigameComplexity::Tricky);
  WaitForDisk();
  EXPECT_EQ(FindAny<MinigameObstacles>()->obstacles().size(), 1u);
  const Ref<Fish> fish = Swimming(true);
  Finger::Tap(fish->object().position().xy());
  Run(.1f);
  EXPECT_TRUE(IsHandShown()) << "The hand shows the disk";
  Aim(fish, 1);
  LetGo();
  Run(1);
  Aim(fish);
  game->flow->gamePause->Push();
  Run(.5f);
  LetGo();
  EXPECT_FALSE(fish->body->isActiveAndEnabled());
  Press("play");
  Run(1);
  EXPECT_TRUE(fish->enabled() && fish->body->isActiveAndEnabled());

  Catch(fish);
  game->flow->gamePause->Push();
  Run(.1f);
  game->flow->gamePause->PopUntilRemoved();
  Run(.1f);
  EXPECT_FALSE(disk().IsInteractable()) << "The praise isn't over";
  WaitForLanding();
  EXPECT_EQ(Windows(3), "*__");
}

TEST_F(FishingTest, AFingerThatComesDuringThePraiseAndStaysCounts) {
  Open("Fishing");
  WaitForDisk();
  Catch(Swimming(true));
  ASSERT_FALSE(disk().IsInteractable());
  Aim(Swimming(true), 180);
  LetGo();
  EXPECT_EQ(logic().taskSequenceCount(), int(logic().fishes().size()) - 2);
}

TEST_F(FishingTest, AChildWhoOnlyTapsTheDiskIsShownTheSlide) {
  Open("Fishing");
  WaitForDisk();
  for (const bool isShown : {false, false, true}) {
    Finger::Tap(disk());
    Run(.5f);
    EXPECT_EQ(IsHandShown(), isShown);
  }
  EXPECT_TRUE(FindAny<FishingAudio>()->keepSliding->isPlaying());
  Aim(Swimming(true), 900);
  EXPECT_TRUE(RunUntil([] { return IsSaid("aiming.letgo.1"); }, 5));
}

TEST_F(FishingTest, TheSeaFollowsTheMusicSwitchAndIsHeardToTheEnd) {
  Open("Fishing");
  game->flow->gamePause->Push();
  Run(1);
  const auto isHeard = [] { return FindAny<BGMPlayer>()->Get<AudioSource>()->isPlaying(); };
  for (const auto& [button, isOn] : {std::pair("music", false), {"music-off", true}}) {
    Press(button);
    EXPECT_EQ(isHeard(), isOn);
  }
  Press("play");
  game->flow->gameEnd->Set();
  EXPECT_TRUE(RunUntil([this] { return game->flow->scoreScreen->isCurrent(); }));
  EXPECT_TRUE(isHeard());
}

TEST_F(FishingTest, TheTutorialShowsTheWayAgainUntilTheCatchIsComplete) {
  Open("LetterFishing", WithTutorial);
  const auto isShowing = [] { return FindAny<MinigameSpotlightUI>()->isShown(); };
  EXPECT_TRUE(RunUntil(isShowing));
  WaitForDisk();
  EXPECT_TRUE(RunUntil(isShowing, 16));
  EXPECT_FALSE(disk().IsInteractable());
  WaitForDisk();
  Catch(Swimming(false));
  EXPECT_FALSE(RunUntil(isShowing, 8));
  Catch(Swimming(true));
  EXPECT_TRUE(!Swimming(true) || RunUntil(isShowing, 20));  // a word may have a single piece
  while (Swimming(true) && WaitForDisk()) Catch(Swimming(true));

  EXPECT_TRUE(RunUntil([] { return IsSaid("fishing.letterend.1"); }));
  EXPECT_TRUE(WaitForTutorialEnd());
  EXPECT_TRUE(logic().fishes().empty());
  EXPECT_TRUE(WaitForDisk());
  EXPECT_TRUE(game->flow->roundStart->isCurrent());
}

TEST_F(FishingTest, ATutorialThatGivesWayLetsItsLastFishLand) {
  Open("LetterFishing", WithTutorial);
  WaitForDisk();
  Catch(Swimming(false));
  the<MinigameInputStruggleDetector>().onNoProgress();
  ASSERT_TRUE(WaitForTutorialEnd());
  WaitForDisk();
  while (Swimming(true) && WaitForDisk()) Catch(Swimming(true));
  EXPECT_TRUE(RunUntil([&] { return game->flow->roundEnd->isOnStack(); })) << "The next word doesn't come";
}

// The fish swim at random, so a single slide may be short. Without the lure the mean is below 5.
TEST_F(FishingTest, TheTutorialsHandSlidesALongWay) {
  constexpr int tutorials = 4;
  for (const char* scene : {"Fishing", "LetterFishing"}) {
    float slid = 0;
    for (int i = 0; i < tutorials; ++i) {
      Open(scene, WithTutorial);
      ASSERT_TRUE(RunUntil([] { return FindAny<MinigameSpotlightUI>()->isShown(); }));
      Run(5.2f);  // the slide is about to end
      slid += disk().object().position().x - the<MinigameHandUI>().hand().object().position().x;
    }
    EXPECT_GT(slid / tutorials, 6) << scene;
  }
}

TEST_F(FishingTest, ComesToItsEndWhateverIsTouched) {
  unsigned seed = 0;
  for (const char* scene : {"Fishing", "LetterFishing"}) {
    SCOPED_TRACE(scene);
    Open(scene);
    for (int cast = 0; cast < 14 && WaitForDisk(); ++cast) {
      Catch(Swimming(cast % 3 > 0 || !Swimming(false)));
      PlayWildly(3, ++seed);
    }
    Finish();
  }
}

TEST_F(FishingTest, AFullShoalKeepsMovingAndLeavesAllLettersInSight) {
  Open("LetterFishing", WithoutTutorial, [] { FindAny<MinigameAutoQuickHelpProcess>()->SetActive(false); });
  WaitForDisk();
  logic().SetupRound({.targets = {{MakeGameElement({.gPCText = GPCText::Parse("s-s/t-t/a-a1/m-m/p-p")})}}});
  Run(4);
  std::map<int, Rect> waters;
  int overlaps = 0;
  for (int second = 0; second < 30; ++second, Run(1)) {
    const std::vector<Ref<Fish>>& fishes = logic().fishes();
    for (int i = 0; i < int(fishes.size()); ++i) {
      const Vec2 place = fishes[i]->object().position().xy();
      waters[i] = second == 0 ? Rect{place, place} : waters[i].Joined({place, place});
      for (int j = 0; j < i; ++j) {
        const Vec3 apart = fishes[j]->object().position() - place;
        overlaps += std::abs(apart.x) < 2.4f && std::abs(apart.y) < 1;
      }
    }
  }
  EXPECT_LT(overlaps, 9) << "Two may pass each other now and then";
  for (const auto& [fish, water] : waters) EXPECT_GT(water.Width(), 2) << "Wider than the kelp";
}

TEST_F(FishingTest, AFishTurnsRoundOnlyOnceItHeadsForTheOtherSide) {
  const Ref<Fish> fish = Play([](Scene&) {})->Add<Fish>();
  const std::pair<float, bool> steps[] = {{270, false}, {200, true}, {90, true}, {180, true}, {30, false}};
  for (const auto& [heading, isFlipped] : steps) {
    fish->boid->steerTransform->localAngles({0, 0, heading});
    Run(.5f);
    EXPECT_EQ(fish->body->facing, isFlipped ? 1 : -1) << heading;
  }
}

TEST(FishingMotions, PingPongRunsThereAndBack) {
  const std::pair<float, float> cases[] = {{0, -10}, {5, -5}, {20, 10}, {30, 0}, {40, -10}, {45, -5}};
  for (const auto& [way, angle] : cases) {
    EXPECT_FLOAT_EQ(PingPongRotationOneShotAnimation::PingPong(way, -10, 10), angle);
  }
  EXPECT_EQ(PingPongRotationOneShotAnimation::PingPong(7, 3, 3), 3);
}

}  // namespace Tandrel::Fishing
