#include <set>

#include "app-frame/audio/AudioChannel.h"
#include "engine/core/Random.h"
#include "engine/drawing/View.h"
#include "engine/input/Pointers.h"
#include "engine/physics/RigidBody.h"
#include "engine/test/Finger.h"
#include "literacy/characters/SoundFriends.h"
#include "literacy/curriculum/LessonStep.h"
#include "minigame/models/MinigameFastCorrectReading.h"
#include "minigame/test/MinigameTest.h"
#include "minigames/cards-memory/pinball/PinballControllers.h"

namespace Tandrel::Pinball {

using enum PinballCupType;

class PinballTest : public MinigameTest {
 protected:
  static PinballGameLogic& logic() { return *FindAny<PinballGameLogic>(); }
  static PinballCup& cup(PinballCupType type) { return *logic().pinballCups->cup(type); }
  static const std::vector<Ref<PinballBall>>& pearls() { return logic().pinballBalls->balls(); }
  static SceneObject& floor() { return logic().pinballWalls->walls.back()->object(); }
  static MinigameCorrectnessCounter& counter() { return *FindAny<MinigameCorrectnessCounter>(); }
  static std::string shown() { return FindAny<PinballTargetDisplayUI>()->gameElement()->gPCText.text(); }
  static std::string spoken() { return FindAny<MinigameContentProviderBase>()->targetWord(); }

  /// Runs until the cups can be grabbed; false when the game ends first.
  bool WaitForCups() {
    EXPECT_TRUE(RunUntil([&] { return isOver() || cup(Tick).isEnabled(); }));
    Run(1.2f);  // for the crabs to get home
    return !isOver() && cup(Tick).isEnabled();
  }
  void Hold(PinballCupType type) {
    finger.Press(cup(type).crab->object().position().xy());
    Run(.05f);
    ASSERT_TRUE(cup(type).isHeld() || game->timer->isCompleted());
  }
  void SlideTo(float x) { finger.MoveTo({x, -3}); }
  void LetGo() { finger.Release(); }
  void Drop() {
    Hold(Tick);
    LetGo();
  }
  void CatchWith(PinballCupType type) {
    Hold(type);
    EXPECT_TRUE(RunUntil([&] {
      if (!pearls().empty()) SlideTo(pearls().front()->object().position().x);
      return pearls().empty();
    }));
    LetGo();
  }

  Finger finger;
};

TEST_F(PinballTest, WordsComeOneByOneUntilTheSpokenOneIsTicked) {
  Open("Pinball");
  int right = 0, targets = 0;
  std::vector<std::string> crossed;
  while (WaitForCups()) {
    const std::string word = shown(), asked = spoken();
    const bool isTarget = word == asked;
    if (right == 1 || right == 2) {
      CatchWith(isTarget ? Cross : Tick);
      ASSERT_TRUE(WaitForCups());
      EXPECT_EQ(shown(), word);
    }
    EXPECT_TRUE(crossed.empty() || crossed.back() != word);
    CatchWith(isTarget ? Tick : Cross);
    EXPECT_EQ(spoken(), asked) << "The answer is reported for the word that was asked";
    right = counter().totalCorrectEventCount();
    targets += isTarget;
    crossed.push_back(word);
    if (isTarget) crossed.clear();
  }
  EXPECT_GT(targets, 1);
  EXPECT_GT(right, targets);
  EXPECT_EQ(counter().totalErrorEventCount(), 2);
  EXPECT_EQ(Finish().totalCorrectCount, right);
}

TEST_F(PinballTest, AMistakeHasTheShownWordSoundedOutAndASecondBringsTheHand) {
  Open("Pinball");
  ASSERT_TRUE(WaitForCups());
  const auto rules = FindAny<VoroDuvaruvGameLogic>();
  const Ref<AudioClip> firstSound =
      soundFriends->Item(rules->targetDisplayUI->gameElement()->gPCText[0].phoneme).soundAudio;
  for (const bool bringsHand : {false, true}) {
    CatchWith(rules->isTargetShown() ? Cross : Tick);
    EXPECT_TRUE(RunUntil([&] { return AudioChannel::GetVOXAudioSource()->clip() == firstSound; }, 6));
    ASSERT_TRUE(WaitForCups());
    EXPECT_EQ(IsHandShown(), bringsHand);
  }
  CatchWith(rules->rightCup());
  ASSERT_TRUE(WaitForCups());
  EXPECT_FALSE(IsHandShown());
}

TEST_F(PinballTest, AFingerThatComesEarlyTakesHoldAndOneThatDoesNotSlideIsShownHow) {
  Open("Pinball");
  Run(.3f);
  ASSERT_FALSE(cup(Cross).isEnabled());
  Pointers::Current().Press(0, View::Current().ToScreen(cup(Cross).object().position().xy()));
  ASSERT_TRUE(WaitForCups());
  EXPECT_TRUE(cup(Cross).isHeld());
  EXPECT_FALSE(IsHandShown());
  for (const float patience : {6, 20}) {
    EXPECT_TRUE(RunUntil(IsHandShown, patience));
    EXPECT_TRUE(logic().audio->keepSliding->isPlaying());
    EXPECT_TRUE(RunUntil([] { return !IsHandShown(); }));
  }

  const auto press = [](int finger, PinballCupType type) {
    Pointers::Current().Press(finger, View::Current().ToScreen(cup(type).object().position().xy()));
  };
  pearls().at(0)->object().position({0, 0});  // out of the crabs' reach
  press(1, Tick);
  Run(.1f);
  EXPECT_TRUE(cup(Tick).isHeld() && !cup(Cross).isHeld()) << "A thumb that only lies there holds nothing";
  Pointers::Current().Move(1, View::Current().ToScreen(Vec2{}));
  Run(.1f);
  press(2, Cross);
  Run(.1f);
  EXPECT_TRUE(cup(Tick).isHeld()) << "It is being slid";
  Pointers::Current().Release(1, {});
  Run(.1f);
  EXPECT_TRUE(cup(Cross).isHeld()) << "The other hand takes over";
}

TEST_F(PinballTest, WhoAsksForTheTaskWithTheOtherHandKeepsTheCrab) {
  Open("FunPinball");
  ASSERT_TRUE(WaitForCups());
  Hold(Tick);
  SlideTo(0);
  Run(1);
  the<MinigameHUDUI>().RepeatPrompt();
  Run(.1f);
  EXPECT_TRUE(cup(Tick).isHeld());
  EXPECT_FALSE(IsHandShown());
}

TEST_F(PinballTest, AThumbThatCameDownWhereACrabWasSlidToLeavesItToTheNextFinger) {
  Open("FunPinball");
  ASSERT_TRUE(WaitForCups());
  Hold(Tick);
  SlideTo(0);
  Run(.1f);
  Finger(1).Press(cup(Tick).crab->object().position().xy());
  CatchWith(Tick);
  ASSERT_TRUE(WaitForCups());
  Run(1);
  ASSERT_TRUE(cup(Tick).isHeld() && !cup(Tick).isAtHome());
  Hold(Tick);
  SlideTo(5);
  Run(.1f);
  EXPECT_NEAR(cup(Tick).object().position().x, 5, .1f);
}

TEST_F(PinballTest, InALessonItShowsWordsOfTheLettersTaughtAndEndsItsStep) {
  using enum LetterKey;
  const TandrelDatabase::GameWordsContent words{{S, A, T, P, I, N}, PhonemeKeyUtility::Keys(), {}, {}, 3, 3};
  OpenInLesson("Pinball", TandrelDatabase::MinigameLessonStep{.literacyContent = words});
  while (WaitForCups()) {
    EXPECT_EQ(shown().find_first_not_of("satpin"), std::string::npos) << shown();
    CatchWith(shown() == spoken() ? Tick : Cross);
  }
  EXPECT_GT(Finish().totalCorrectCount, 5);
  EXPECT_EQ(stepsEnded, 1);
}

TEST_F(PinballTest, AReadingIsFastWhenTheCrabThatCatchesIsTakenSoonAndWithoutAMistake) {
  const struct {
    float hesitation;
    bool touchesOtherFirst, isRight;
    std::vector<const char*> asksAgainBy = {};
  } answers[] = {{.2f, false, true},
                 {3, false, true},
                 {3, false, true, {"speaker"}},
                 {3, false, true, {"help", "no"}},
                 {1.5f, true, true},
                 {0, false, false},
                 {0, false, true}};
  Open("Pinball");
  for (const auto& [hesitation, touchesOtherFirst, isRight, asksAgainBy] : answers) {
    ASSERT_TRUE(WaitForCups());
    const bool ticks = (shown() == spoken()) == isRight;
    if (touchesOtherFirst) {
      Hold(ticks ? Cross : Tick);
      LetGo();
    }
    Run(hesitation);
    for (const char* button : asksAgainBy) {
      Press(button);
      Run(.5f);
      ASSERT_TRUE(WaitForCups());
    }
    CatchWith(ticks ? Tick : Cross);
  }
  EXPECT_FLOAT_EQ(the<MinigameFastCorrectReading>().fastCorrectReadingRating(), 1 / 6.f);
}

TEST_F(PinballTest, NoHabitOfAnsweringIsRightForLong) {
  FairDraw draw;
  std::string answers;
  while (answers.size() < 1000) answers += draw.Next() ? 'y' : 'n';
  for (const char* habit : {"yyyyy", "nnnnn", "ynyny", "nynyn"})
    EXPECT_EQ(answers.find(habit), std::string::npos) << habit;
  EXPECT_NEAR(std::ranges::count(answers, 'y'), 500, 60);
}

TEST_F(PinballTest, ReadingPaysInPinball) {
  const auto answer = [&](bool isRight) { CatchWith((shown() == spoken()) == isRight ? Tick : Cross); };
  const auto reader = ExpectThatReadingPays("Pinball", {.reader = [&] { answer(true); },
                                                        .stubborn = [&] { CatchWith(Cross); },
                                                        .guesser = [&] { answer(Random::Value() < .5f); },
                                                        .follower = [&] { answer(IsHandShown()); },
                                                        .waitForTurn = [&] { return WaitForCups(); }});
  EXPECT_GT(reader.fastCorrectReadingRating, .8f);
}

TEST_F(PinballTest, TheWordIsSaidAgainAfterHelp) {
  for (const bool hasTakenACrab : {false, true}) {
    Open("Pinball");
    ASSERT_TRUE(WaitForCups());
    if (hasTakenACrab) Drop();
    EXPECT_TRUE(RunUntil([&] { return game->flow->helpScreen->isCurrent(); }, 16)) << "One word is soon read";
    Run(1);
    Press("no");
    const Ref<AudioClip> word = the<MinigameTargetGameElement>().targetGameElement()->audio;
    EXPECT_TRUE(RunUntil([&] { return AudioChannel::GetVOXAudioSource()->clip() == word; }, 4));
  }
}

TEST_F(PinballTest, DecoysThatARoundLacksArePassedOver) {
  Open("Pinball");
  const auto rules = FindAny<VoroDuvaruvGameLogic>();
  const auto word = [](const char* sounds) { return MakeGameElement({.gPCText = GPCText::Parse(sounds)}); };
  rules->SetRoundElementSequence({2, 1, 0});
  rules->SetupRound({.targets = {{word("i-i1/t-t"), {word("a-a1/t-t")}}}});
  EXPECT_EQ(shown(), "at");
  rules->SetupRound({.targets = {{word("i-i1/t-t"), {}}}});
  EXPECT_EQ(shown(), "it");
}

TEST_F(PinballTest, TheTutorialWantsACrossAndThenATickAndRemindsAnIdleChild) {
  Open("Pinball", WithTutorial);
  ASSERT_TRUE(WaitForCups());
  EXPECT_TRUE(RunUntil([] { return !cup(Tick).isEnabled(); }));
  for (const auto& [word, answer] : {std::pair("sat", Tick), {"sat", Cross}, {"pin", Cross}, {"pin", Tick}}) {
    ASSERT_TRUE(WaitForCups());
    EXPECT_EQ(shown(), word);
    CatchWith(answer);
  }
  ASSERT_TRUE(WaitForTutorialEnd());
  game->flow->onBoardingEnd->Next();
  ASSERT_TRUE(WaitForCups());
  CatchWith(shown() == spoken() ? Tick : Cross);
  EXPECT_EQ(counter().totalCorrectEventCount(), 1);
}

TEST_F(PinballTest, EveryCatchCountsInTheFunFormWithPearlsThatAreUsedAgain) {
  OpenAt("FunPinball", MinigameComplexity::Crazy);
  EXPECT_TRUE(logic().obscuredBand->activeSelf());
  int caught = 0;
  size_t most = 0;
  std::set<ObjectId> made;
  logic().onCorrectTarget += [&] { ++caught; };
  logic().pinballBalls->onBallSpawn += [&] {
    most = std::max(most, pearls().size());
    made.insert(pearls().back().id());
  };
  while (WaitForCups()) CatchWith(Tick);
  EXPECT_GT(caught, 5);
  EXPECT_EQ(most, 3u);
  EXPECT_EQ(made.size(), 3u);
  const auto stats = Finish();
  EXPECT_EQ(stats.totalCorrectCount, caught);
  EXPECT_EQ(stats.fastCorrectReadingRating, 0) << "Nothing was read";
}

TEST_F(PinballTest, TheNetTearsAtTheThirdBounceAndTheSameWordComesBack) {
  OpenAt("Pinball", MinigameComplexity::Tricky);
  ASSERT_TRUE(WaitForCups());
  const std::string word = shown();
  Drop();
  logic().pinballCups->SetEnabled(false);
  FindAny<MinigameInputStruggleDetector>()->SetActive(false);
  ASSERT_TRUE(RunUntil([] { return !floor().activeSelf(); }));
  EXPECT_EQ(counter().totalCloseMissCount(), 3);

  ASSERT_TRUE(WaitForCups());
  EXPECT_TRUE(pearls().empty());
  EXPECT_TRUE(floor().activeSelf());
  EXPECT_EQ(shown(), word);
  EXPECT_EQ(counter().totalErrorEventCount(), 0);
  EXPECT_EQ(counter().totalCorrectEventCount(), 0);
}

TEST_F(PinballTest, OnlyAHeldCupCatchesAndOnlyAFallingPearl) {
  Open("FunPinball");
  ASSERT_TRUE(WaitForCups());
  Hold(Tick);
  SlideTo(-20);
  Run(1.2f);
  EXPECT_GT(cup(Tick).object().position().x, -9);

  const auto send = [&](Vec2 from, float up) {
    pearls().at(0)->object().position(from);
    pearls().at(0)->Get<RigidBody>()->velocity = {.1f, up};
    Run(.5f);
  };
  SlideTo(1.6f);
  send({1.6f, -4.2f}, 3);
  ASSERT_EQ(pearls().size(), 1u);
  LetGo();
  cup(Tick).object().position({1.6f, -3.7f});
  send({1.6f, -2}, -3);
  ASSERT_EQ(pearls().size(), 1u);
  Hold(Tick);
  EXPECT_EQ(pearls().size(), 1u) << "A second grab drops no second pearl";
  send({1.6f, -2}, -3);
  EXPECT_EQ(counter().totalCorrectEventCount(), 1);
}

TEST_F(PinballTest, APromptOrAPauseHoldsThePearlInItsBubbleAndInFlight) {
  Open("Pinball");
  ASSERT_TRUE(WaitForCups());
  for (const Ref<Node>& node : {game->flow->roundPrompt, game->flow->roundPrompt, game->flow->gamePause}) {
    if (!cup(Tick).isHeld()) Hold(Tick);
    node->Push();
    Run(.1f);
    EXPECT_FALSE(cup(Tick).isHeld());
    LetGo();
    Finger::Tap(cup(Tick).object().position().xy());
    const Vec3 place = pearls().at(0)->object().position();
    Run(5);
    EXPECT_EQ(pearls().at(0)->object().position(), place);
    node->PopUntilRemoved();
    Run(1.3f);
    EXPECT_NE(pearls().at(0)->object().position(), place);
  }
}

TEST_F(PinballTest, APearlNeverGetsStuckOrOutOfReach) {
  Open("FunPinball", WithoutTutorial, [&] { game->timer->SetActive(false); });
  ASSERT_TRUE(WaitForCups());
  Hold(Tick);
  Run(1.1f);
  const Ref<PinballBall> pearl = pearls().at(0);
  const auto fallsPastTheRims = [&] {
    const auto height = [&] { return pearl->object().position().y; };
    return RunUntil([&] { return height() > -2.5f; }, 4) && RunUntil([&] { return height() < -3; }, 10);
  };
  // Balanced on a pin, skimming the net, in a corner, along the wall, straight up.
  const std::pair<Vec2, Vec2> starts[] = {{{0, 2.1f}, {0, -1}},
                                          {{0, -4.24f}, {1, 0}},
                                          {{6.1f, -4.2f}, {1, -1}},
                                          {{-6.1f, 0}, {-.01f, 1}},
                                          {{5.7f, 2}, {.01f, 1}}};
  for (const float speed : {2.8f, 5.f}) {
    pearl->speed = speed;
    for (const auto& [place, heading] : starts) {
      pearl->object().position(place);
      pearl->Get<RigidBody>()->velocity = heading;
      for (int bounce = 0; bounce < 6; ++bounce)
        ASSERT_TRUE(fallsPastTheRims()) << place.x << ", " << place.y;
    }
  }
}

TEST_F(PinballTest, WildPlayBringsNeitherFormToAStop) {
  unsigned seed = 0;
  for (const char* scene : {"Pinball", "FunPinball"}) {
    for (const int level : {MinigameComplexity::Fun, MinigameComplexity::Crazy}) {
      OpenAt(scene, level);
      for (int bout = 0; bout < 4 && !isOver(); ++bout) {
        PlayWildly(10, ++seed);
        EXPECT_TRUE(RunUntil([&] { return isOver() || cup(Tick).isEnabled(); }, 12)) << scene << seed;
      }
      Finish();
    }
  }
}

}  // namespace Tandrel::Pinball
