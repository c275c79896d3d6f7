#include "app-frame/audio/AudioChannel.h"
#include "engine/core/Time.h"
#include "engine/drawing/View.h"
#include "engine/input/Pointers.h"
#include "engine/test/Finger.h"
#include "foundation/collections/ListExtensions.h"
#include "literacy/curriculum/LessonStep.h"
#include "minigame/test/MinigameTest.h"
#include "minigame/ui/SoundingOut.h"
#include "minigames/runners-builders/letterquest/LetterQuestControllers.h"
#include "minigames/runners-builders/letterquest/LetterQuestInputUI.h"
#include "minigames/runners-builders/letterquest/LetterQuestObstacles.h"
#include "minigames/runners-builders/letterquest/LettersController.h"

namespace Tandrel::LetterQuest {

struct ContactLog : Component, PlatformerInteractorController::IListener {
  std::vector<InteractableCollisionType> contacts;

  void OnChangeState(InteractableCollisionType type) override { contacts.push_back(type); }
};

class LetterQuestTest : public MinigameTest {
 protected:
  using Letter = Ref<LetterQuestTarget>;

  LetterQuestGameLogic& logic() const { return the<LetterQuestGameLogic>(); }
  LetterQuestPlayer& frog() const { return *logic().data.player; }
  Letter Right() const { return logic().rightLetter(); }
  Letter Wrong() const { return the<MinigameTargets>().decoys().at(0)->Get<LetterQuestTarget>(); }

  /// From left to right.
  std::vector<Letter> letters() const {
    std::vector<Letter> all = the<MinigameTargets>().GetAllBelow<LetterQuestTarget>();
    std::ranges::sort(all, {}, [](const Letter& letter) { return letter->GetPosition().x; });
    return all;
  }

  void WaitForRest() {
    EXPECT_TRUE(
        RunUntil([&] { return frog().isGrounded() && std::abs(frog().playerMovement.velocity.x) < .1f; }, 8));
  }

  /// Lets go at that place, or as near to it as the screen reaches.
  void Pull(Vec2 to) {
    const Rect screen = View::Current().area().Grown(-.3f);
    Finger finger;
    finger.Press(View::Current().centre + Vec2{0, -4});
    finger.MoveTo({std::clamp(to.x, screen.min.x, screen.max.x), to.y});
    finger.Release();
  }

  /// Pulls to the letter again and again, until the frog picks one.
  void Pick(const Letter& letter) {
    constexpr int mostPulls = 12;
    bool isPicked = false;
    const Subscription right = logic().onCorrectTarget.Add([&] { isPicked = true; });
    const Subscription wrong = logic().onErrorTarget.Add([&] { isPicked = true; });
    int pulls = 0;
    for (WaitForRest(); !isPicked && letter && pulls < mostPulls; ++pulls) {
      Pull(letter->GetPosition().xy());
      EXPECT_TRUE(RunUntil([&] { return isPicked || frog().isGrounded(); }, 8));
      if (!isPicked) WaitForRest();
      EXPECT_TRUE(View::Current().area().Contains(frog().middle()));
    }
    EXPECT_LT(pulls, mostPulls);
    right->Remove();
    wrong->Remove();
  }

  void OpenWith(const std::string& word) {
    Open("LetterQuest");
    WaitForTask();
    logic().SetupRound({.targets = {{MakeGameElement({.gPCText = GPCText::Parse(word)})}}});
    the<MinigameLifecycle>().TaskSequenceStart(logic().taskSequenceCount());
    app.Frame();
  }
};

TEST_F(LetterQuestTest, IsPlayedToItsEnd) {
  Open("LetterQuest");
  int right = 0, wrong = 0;
  while (WaitForTask()) {
    const bool isWrong = (right + wrong) % 5 == 1;
    Pick(isWrong ? Wrong() : Right());
    ++(isWrong ? wrong : right);
  }
  EXPECT_TRUE(logic().isWordCompleted());
  EXPECT_EQ(logic().sectorIndex(), right);
  EXPECT_LE(game->GetAllBelow<LetterQuestSector>().size(), 7u) << "Passed sectors are forgotten";
  const auto stats = Finish();
  EXPECT_GT(right, 8);
  EXPECT_EQ(std::pair(stats.totalCorrectCount, stats.totalErrorCount), std::pair(right, wrong));
}

TEST_F(LetterQuestTest, ReadingPaysInLetterQuest) {
  ExpectThatReadingPays("LetterQuest", {.reader = [&] { Pick(Right()); },
                                        .stubborn = [&] { Pick(letters().front()); },
                                        .guesser = [&] { Pick(letters().at(Random::Range(0, 3))); },
                                        .follower = [&] { Pick(Right()->isGlowing() ? Right() : Wrong()); }});
}

TEST_F(LetterQuestTest, AnEagerFingerThatRestsOnTheRightFlowerIsNeverWrong) {
  for (int seed = 0; seed < 3; ++seed) {
    SCOPED_TRACE(seed);
    Random::Seed(seed);
    OpenAt("LetterQuest", seed);
    logic().onErrorTarget += [] { ADD_FAILURE() << "It has slid on to another flower"; };
    const auto canPull = [&] {
      return isOver() || (Right() && the<MinigameLifecycle>().hasTaskStarted() && frog().isGrounded());
    };
    for (int pulls = 0; pulls < 15 && RunUntil(canPull) && !isOver(); ++pulls) {
      Run(Random::Range(0.f, .5f));
      if (!Right()) continue;
      EXPECT_TRUE(View::Current().area().Grown(-1).Contains(Right()->GetPosition().xy()));
      Finger finger;
      finger.Press(Right()->GetPosition().xy());
      Run(Random::Range(.3f, .6f));
      finger.Release();
      Run(.1f);
    }
    EXPECT_GT(logic().sectorIndex(), 3);
  }
}

TEST_F(LetterQuestTest, AFingerThatRestsWhileTheLettersComeUpHasChosenNone) {
  OpenWith("s-s/a-a1/t-t/i-i1/n-n");
  logic().onErrorTarget += [] { ADD_FAILURE() << "The child hasn't read it yet"; };
  int rests = 0;
  for (int letter = 0; letter < 4; ++letter) {
    Pick(Right());
    Run(.1f);
    if (the<MinigameLifecycle>().hasTaskStarted()) continue;  // the letters are there already
    ++rests;
    const Ref<LetterQuestSector> next = logic().data.levelGenerator->GetSector(logic().sectorIndex());
    const Vec2 flower = next->letterPositions()[0].xy() - next->object().position().xy();
    Finger finger;
    finger.Press(View::Current().centre + flower + Vec2{0, groundY});
    ASSERT_TRUE(RunUntil([&] { return Right() && the<MinigameLifecycle>().hasTaskStarted(); }));
    Run(.2f);
    finger.Release();
    Run(3);
  }
  EXPECT_GT(rests, 0);
}

TEST_F(LetterQuestTest, AFingerThatNeverLetsGoKeepsAwayNeitherAnotherOneNorHelp) {
  Open("LetterQuest");
  ASSERT_TRUE(WaitForTask());
  Finger thumb(1);
  thumb.Press(View::Current().area().min + Vec2{1, 1});
  EXPECT_TRUE(RunUntil([&] { return game->flow->helpScreen->isCurrent(); }));
  game->flow->helpScreen->PopUntilRemoved();
  ASSERT_TRUE(WaitForTask());
  Pick(Right());
  EXPECT_EQ(logic().sectorIndex(), 1);
}

TEST_F(LetterQuestTest, AnotherHandTakesNoPullAway) {
  Open("LetterQuest");
  Finger pulling(1), other(2);
  const auto tap = [&](Vec2 place) {
    other.Press(place);
    other.Release();
  };
  const std::pair<const char*, std::function<void(Vec2, Vec2)>> pulls[] = {
      {"The other hand taps before the slide",
       [&](Vec2 letter, Vec2 corner) {
         pulling.Press(frog().middle());
         tap(corner);
         pulling.MoveTo(letter);
         pulling.Release();
       }},
      {"It taps during the slide, and then stays",
       [&](Vec2 letter, Vec2 corner) {
         pulling.Press(frog().middle());
         pulling.MoveTo(letter);
         tap(corner);
         other.Press(corner);
         pulling.Release();
       }},
      {"The finger lets go and presses anew in one frame",
       [&](Vec2 letter, Vec2 corner) {
         pulling.Press(letter);
         Pointers::Current().Release(1, View::Current().ToScreen(letter));
         pulling.Press(corner);
       }},
      {"A thumb has slid and lies there", [&](Vec2 letter, Vec2 corner) {
         other.Press(corner);
         other.MoveTo(corner + Vec2{1, 0});
         Run(2.5f);
         pulling.Press(letter);
         pulling.Release();
       }}};
  for (const auto& [name, pull] : pulls) {
    SCOPED_TRACE(name);
    ASSERT_TRUE(WaitForTask());
    WaitForRest();
    const Letter letter = Right();
    pull(letter->GetPosition().xy(), View::Current().area().min + Vec2{1, 1});
    EXPECT_TRUE(frog().IsAimedAt(*letter));
    EXPECT_FALSE(frog().isGrounded());
    pulling.Release();
    other.Release();
    Run(2);
  }

  ASSERT_TRUE(WaitForTask());
  WaitForRest();
  pulling.Press({0, 4.5f});
  pulling.MoveTo(Right()->GetPosition().xy());
  EXPECT_FALSE(frog().isAiming) << "A finger that slips off the buttons pulls nothing";
  pulling.Release();
}

TEST_F(LetterQuestTest, EveryLetterIsReachedAtEveryLevelAndNoBumpIsAMistake) {
  int bumps = 0;
  for (int seed = 0; seed < 50; ++seed) {
    SCOPED_TRACE(seed);
    Random::Seed(seed);
    const int level = seed % 3;
    OpenAt("LetterQuest", level);
    logic().onErrorTarget += [] { ADD_FAILURE() << "A letter in the way has counted as a mistake"; };
    frog().onObstacleHit += [&, level] {
      EXPECT_GT(level, 0);
      ++bumps;
    };
    for (int letter = 0; letter < 2 && WaitForTask(); ++letter) Pick(Right());
    EXPECT_EQ(logic().sectorIndex(), 2);
    EXPECT_EQ(logic().data.crazyMonster->activeSelf(), level == MinigameComplexity::Crazy);
  }
  EXPECT_GT(bumps, 0);
}

TEST_F(LetterQuestTest, AHopBeginsAtTheReleaseAndIsAsHighAtEveryFrameRate) {
  Open("LetterQuest");
  WaitForTask();
  for (const float rate : {30, 60, 120}) {
    WaitForRest();
    Pull(frog().middle() + Vec2{0, 4});
    EXPECT_GT(frog().object().position().y, groundY + .05f);
    float top = groundY;
    for (; !frog().isGrounded(); app.Frame(1 / rate)) top = std::max(top, frog().object().position().y);
    EXPECT_NEAR(top - groundY, 4, .01f) << rate;
  }
}

TEST_F(LetterQuestTest, APauseStopsTheFrogAndEndsAPull) {
  Open("LetterQuest");
  WaitForTask();
  const auto pause = [&](const std::function<void()>& meanwhile) {
    game->flow->gamePause->Push();
    Run(.1f);
    const Vec2 place = frog().middle();
    meanwhile();
    Run(1);
    EXPECT_EQ(frog().middle(), place);
    game->flow->gamePause->PopUntilRemoved();
    Run(.1f);
  };
  Finger finger;
  finger.Press(frog().middle() + Vec2{0, 3});
  pause([] {});
  finger.Release();
  EXPECT_TRUE(frog().isGrounded());
  Pull(frog().middle() + Vec2{0, 3});
  pause([] {});
  EXPECT_FALSE(frog().isGrounded());
}

TEST_F(LetterQuestTest, TheFrogKeepsBetweenItsWallsAndNeverHovers) {
  Open("LetterQuest");
  WaitForTask();
  for (const float side : {-1, 1}) {
    for (int pulls = 0; pulls < 4; ++pulls) {
      Pull(frog().middle() + Vec2{8 * side, -1});
      WaitForRest();
    }
    EXPECT_LT(std::abs(frog().middle().x), side < 0 ? 8 : 5);
  }
  frog().object().position({-7, 0});
  frog().StartJump(.001f);
  app.Frame();
  EXPECT_TRUE(RunUntil([&] { return frog().isGrounded(); }, 1.5f));
}

TEST_F(LetterQuestTest, ALessonKeepsToWhatIsTaughtAndMistakesBringHelp) {
  using enum LetterKey;
  using Sound = PhonemeKey;
  const GameWordsContent taught{{S, A, T, P}, {Sound::S, Sound::A1, Sound::T, Sound::P}, {}, {}, 3, 3};
  OpenInLesson("LetterQuest", TandrelDatabase::MinigameLessonStep{.literacyContent = taught});
  ASSERT_TRUE(WaitForTask());
  EXPECT_EQ(letters().size(), 3u);
  for (const Letter& letter : letters())
    EXPECT_TRUE(Contains(taught.mainPhonemeKeySet, letter->gpc().phoneme));

  const Ref<ContactLog> log = game->Add<ContactLog>();
  frog().interactorController.Subscribe(log);
  const Ref<AudioSource> aside = AudioChannel::GetVOXAudioSource(1);
  for (const bool glows : {false, true}) {
    bool wasKnockedBack = false;  // Pick may return only after the frog has come to rest
    const Subscription mistake =
        logic().onErrorTarget.Add([&] { wasKnockedBack = frog().isKnockedBack() && frog().isInvincible(); });
    Pick(Wrong());
    mistake->Remove();
    EXPECT_TRUE(wasKnockedBack);
    EXPECT_TRUE(
        RunUntil([&] { return aside->isPlaying() && aside->clip() == SoundOf(Right()->gpc().phoneme); }));
    EXPECT_EQ(Right()->isGlowing(), glows);
  }
  using enum InteractableCollisionType;
  EXPECT_EQ(log->contacts, (std::vector{DecoyLetter, None, DecoyLetter, None}));
}

TEST_F(LetterQuestTest, OddAndLongWordsAreSpeltAndFitTheVine) {
  for (const char* word : {"a-a1", "b-b/o-o1/b-b", "c-c/a-a2/k-c/e", "r-r/a-a1/bb-b/i-i1/t-t",
                           "l-l/igh-i2/t-t/n-n/i-i1/ng-ng"}) {
    SCOPED_TRACE(word);
    OpenWith(word);
    for (const GPC& piece : GPCText::Parse(word)) {
      ASSERT_TRUE(WaitForTask());
      const auto looksRight = [&](const Letter& letter) { return letter->gpc().grapheme == piece.grapheme; };
      EXPECT_EQ(std::ranges::count_if(letters(), looksRight), 1);
      Pick(Right());
    }
    EXPECT_TRUE(logic().isWordCompleted());
    Run(.6f);
    std::string shown;
    for (const Ref<Label>& piece : logic().data.vine->GetAllBelow<Label>()) {
      shown += piece->text();
      EXPECT_GE(piece->object().bounds.Width(), piece->Measure(1000).x) << "It would wrap";
      EXPECT_LT(std::abs(piece->object().position().x - View::Current().centre.x), 5.1f);
    }
    EXPECT_EQ(shown, GPCText::Parse(word).text());
  }
}

TEST_F(LetterQuestTest, HazardsHurtOnlyWhileTheyAttackAndAGuardKeepsToItsBeat) {
  Open("LetterQuest");
  WaitForTask();
  const auto guard = game->At({0, groundY}).Add<LetterQuestSentryObstacle>();
  int bumps = 0;
  frog().onObstacleHit += [&] { ++bumps; };
  float left = 0, right = 0;
  const auto watch = [&](const Ref<GroundObstacle>& hazard) {
    const double attack = Time::now() + hazard->idleDuration + hazard->warningDuration;
    EXPECT_TRUE(RunUntil([&, before = bumps] {
      left = std::min(left, guard->object().position().x);
      right = std::max(right, guard->object().position().x);
      return bumps > before;
    }));
    EXPECT_NEAR(Time::now(), attack, .1);
    hazard->object().Destroy();
    WaitForRest();
  };
  watch(game->At(frog().object().position() + Vec3(.1f, 0)).Add<FireObstacle>());
  watch(game->At(frog().object().position()).Add<SpikeObstacle>());
  EXPECT_NEAR(left, -1.1f, .15f);
  EXPECT_NEAR(right, 1.1f, .15f);
}

TEST_F(LetterQuestTest, ASceneCanSteerTheMonkey) {
  Open("LetterQuest");
  logic().data.crazyMonster->SetActive(true);
  auto& monkey = the<LetterQuestMovingObstacle>();
  ASSERT_TRUE(RunUntil([&] { return monkey.isGrounded(); }));
  for (const int direction : {0, 4}) {
    monkey.MovementCharge(direction);
    Run(.6f);
    const float x = monkey.object().position().x;
    monkey.StartMovement();
    Run(.5f);
    EXPECT_EQ(monkey.object().position().x > x, direction == 0);
  }
  monkey.KnockBack();
  monkey.StartJump(1);
  Run(.1f);
  EXPECT_TRUE(monkey.isGrounded());
}

TEMPLATE(plainLetter, Lumaglyph&) {}
TEMPLATE(hurtingLetter, Lumaglyph& letter) {
  letter.Attach<BoxCollider>(Vec2{1, 1})->isTrigger = true;
  letter.Attach<LetterQuestLumaglyphDecoy>();
}

TEST_F(LetterQuestTest, AHandLaidSectorFillsEachStandAndItsDecoysAreNoAnswers) {
  Open("LetterQuest");
  WaitForTask();
  Ref<LettersController> sector;
  {
    Assembly assembly;
    sector = game->Add<LettersController>();
    for (const float x : {-2, 0, 2}) sector->sectorLetters.push_back(sector->At({x, groundY}).Add("Stand"));
  }
  sector->targetTemplate = plainLetter;
  sector->decoyTemplate = hurtingLetter;
  const auto element = [](const char* piece) { return MakeGameElement({.gPCText = GPCText::Parse(piece)}); };
  sector->SetTarget(*element("s-s"));
  sector->SetDecoys({element("t-t"), element("p-p"), element("n-n")});
  std::string shown;
  for (const auto& stand : sector->sectorLetters) shown += stand->GetBelow<Lumaglyph>()->gPCText().text();
  EXPECT_TRUE(shown == "stp" || shown == "tsp" || shown == "tps") << shown;

  frog().object().position(sector->GetBelow<LetterQuestLumaglyphDecoy>()->GetPosition());
  EXPECT_TRUE(RunUntil([&] { return frog().isKnockedBack(); }, 1));

  sector->barrier = sector->Add("Barrier");
  sector->barrierDestroyedVFX = plainLetter;
  sector->LettersSetActive(false);
  sector->BarrierHide();
  EXPECT_FALSE(sector->sectorLetters[0]->activeSelf() || sector->barrier->activeSelf());
  EXPECT_EQ(Finish().totalErrorCount, 0);
}

TEST_F(LetterQuestTest, EachPlayerGetsASeatThatFollowsItsHero) {
  std::vector<Ref<LetterQuestPlayerInputUI>> seats;
  Open("LetterQuest", WithoutTutorial, [&] {
    Assembly assembly;
    const auto players = game->Add<MinigamePlayer>();
    const auto child = players->Add<LetterQuestPlayerData>();
    child->playerInstance = frog();
    players->players = {child};
    for (int count = 0; count < 2; ++count) {
      const auto seat = seats.emplace_back(game->Add<LetterQuestPlayerInputUI>());
      seat->confirmLeftButton = seat->Add<Button>();
      seat->holdImages = {seat->Add("Hold")};
    }
    game->Add<LetterQuestInputUI>()->playerInputs = seats;
  });
  frog().movementDistanceFactor = .5f;
  WaitForTask();
  EXPECT_TRUE(seats[0]->isActiveAndEnabled() && !seats[1]->isActiveAndEnabled());
  EXPECT_EQ(seats[0]->holdImages[0]->localScale().x, .5f);
  EXPECT_FALSE(seats[0]->confirmLeftButton->interactable());
  frog().StartJump(.2f);  // a frog at rest would take the letter at once
  app.Frame();
  frog().object().position(Right()->GetPosition());
  Run(.1f);
  EXPECT_TRUE(seats[0]->confirmLeftButton->interactable());
}

TEST_F(LetterQuestTest, TheTutorialShowsThePullAgainToAChildWhoWaits) {
  Open("LetterQuest", WithTutorial);
  EXPECT_TRUE(RunUntil([] { return IsSaid("letterquest.instructions.1"); }));
  EXPECT_FALSE(Right());
  EXPECT_TRUE(RunUntil(IsHandShown));
  Pick(Wrong());
  WaitForTask();
  EXPECT_TRUE(IsHandShown());
  const Letter first = Right();
  EXPECT_TRUE(RunUntil([] { return !IsHandShown(); }));
  EXPECT_TRUE(RunUntil(IsHandShown, 40));
  EXPECT_EQ(Right(), first);
  for (int left = logic().taskSequenceCount() - 1; left > 0; --left) {
    Pick(Right());
    EXPECT_TRUE(RunUntil([=] { return IsSaid(left == 1 ? "letterquest.last.1" : "letterquest.next.1"); }));
  }
  Pick(Right());
  EXPECT_TRUE(WaitForTutorialEnd());
  EXPECT_TRUE(WaitForTask());
  EXPECT_TRUE(game->flow->roundStart->isCurrent());
  Pick(Right());
  EXPECT_EQ(Finish().totalCorrectCount, 1);
}

TEST_F(LetterQuestTest, ComesToItsEndWhateverIsTouched) {
  OpenAt("LetterQuest", MinigameComplexity::Crazy, WithTutorial);
  for (unsigned picks = 0; WaitForTask(); ++picks) {
    Pick(Right());
    if (picks < 12) PlayWildly(5, picks);
  }
}

}  // namespace Tandrel::LetterQuest
