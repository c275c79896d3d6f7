#include <set>

#include "engine/test/Finger.h"
#include "foundation/collections/ListExtensions.h"
#include "literacy/curriculum/LessonStep.h"
#include "minigame/test/MinigameTest.h"
#include "minigames/search-shooters/roomtidy/RoomTidyControllers.h"

namespace Tandrel::RoomTidy {

class RoomTidyTest : public MinigameTest {
 protected:
  RoomTidyGameLogic& logic() const { return the<RoomTidyGameLogic>(); }
  const std::vector<Ref<RoomTidyBox>>& chests() const { return the<RoomTidyMinigameData>().boxes; }
  Ref<RoomTidyMatchable> thing() const { return logic().matchables().front(); }
  Ref<RoomTidyBox> Right() const { return logic().BoxFor(*thing()); }
  Ref<RoomTidyBox> Wrong() const {
    return *std::ranges::find_if(chests(),
                                 [&](const Ref<RoomTidyBox>& chest) { return !chest->Fits(*thing()); });
  }
  static Vec2 PlaceOf(const Component& part) { return part.object().position().xy(); }

  /// False once the game is over.
  bool WaitForThing() {
    const auto isReady = [&] { return !logic().matchables().empty() && thing()->isInteractable(); };
    EXPECT_TRUE(RunUntil([&] { return !WaitForTask() || isReady(); }));
    return !isOver() && !HasFailure();
  }

  void Lift() { finger.Press(PlaceOf(*thing())); }
  void CarryTo(Vec2 place) {
    finger.MoveTo(place);
    Run(.1f);
  }
  void DropAt(Vec2 place) {
    CarryTo(place);
    finger.Release();
    Run(.1f);
  }
  void Put(const Ref<RoomTidyBox>& chest) {
    Lift();
    DropAt(chest->mouth().xy());
  }

  Finger finger;
};

TEST_F(RoomTidyTest, ReadingPaysInRoomTidy) {
  const auto followGape = [&] {
    Lift();
    DropAt((Right()->isHungry() ? Right() : Wrong())->mouth().xy());
  };
  const auto stats = ExpectThatReadingPays("RoomTidy", {.reader = [&] { Put(Right()); },
                                                        .stubborn = [&] { Put(chests().front()); },
                                                        .guesser = [&] { Put(RandomItem(chests())); },
                                                        .follower = followGape,
                                                        .waitForTurn = [&] { return WaitForThing(); }});
  EXPECT_GT(stats.totalCorrectCount, 8);
  EXPECT_EQ(stats.totalErrorCount, 0);
}

TEST_F(RoomTidyTest, ChestsRepeatTheRoundsSoundsAndOnlyMissingOnesAreMadeUp) {
  using enum PhonemeKey;
  struct Case {
    std::vector<PhonemeKey> sounds;
    int characterCount, chestsOfRound;
  };
  Open("RoomTidy");
  RoomTidyMinigameData& data = the<RoomTidyMinigameData>();
  for (const auto& [sounds, characterCount, chestsOfRound] :
       {Case{{S, T, P, N}, 4, 4}, {{S, T}, 2, 4}, {{S, T}, 4, 2}, {{S}, 5, 0}, {{}, 0, 0}}) {
    data.lumaglyphCharacterCount = characterCount;
    std::vector<std::set<PhonemeKey>> seen(chests().size());
    for (int deals = 0; deals < 30; ++deals) {
      data.InitializeBoxes(sounds);
      for (size_t index = 0; index < seen.size(); ++index) seen[index].insert(chests()[index]->phonemeKey());
    }
    for (int index = 0; index < int(seen.size()); ++index)
      EXPECT_EQ(std::ranges::all_of(seen[index], [&](PhonemeKey key) { return Contains(sounds, key); }),
                index < chestsOfRound);
  }
}

TEST_F(RoomTidyTest, AThingStaysWhereItIsLeftUntilAWrongChestSendsItHome) {
  const LumaglyphCharactersContent firstLesson{{PhonemeKey::S, PhonemeKey::A1}};
  OpenInLesson("RoomTidy", TandrelDatabase::MinigameLessonStep{.literacyContent = firstLesson});
  ASSERT_TRUE(WaitForThing());
  const Vec2 home = PlaceOf(*thing()), wall{0, 1.4f}, underTheBar{8.5f, 4.6f};
  const auto isAt = [&](Vec2 place) { return Length(PlaceOf(*thing()) - place) < .01f; };
  Lift();
  DropAt(wall);
  EXPECT_TRUE(isAt(wall));
  Put(Wrong());
  EXPECT_FALSE(thing()->isInteractable());
  WaitForThing();
  EXPECT_TRUE(isAt(home));

  Lift();
  DropAt(underTheBar);
  WaitForThing();
  EXPECT_TRUE(isAt(home));

  Lift();
  CarryTo(Right()->mouth().xy());
  game->flow->gamePause->Push();
  DropAt(Right()->mouth().xy());
  game->flow->gamePause->PopUntilRemoved();
  WaitForThing();
  EXPECT_TRUE(isAt(home));

  Lift();
  EXPECT_TRUE(RunUntil([&] { return game->flow->helpScreen->isCurrent(); }))
      << "Who holds on to it may be stuck";
  const auto stats = Finish();
  EXPECT_EQ(std::pair(stats.totalCorrectCount, stats.totalErrorCount), std::pair(0, 1));
}

TEST_F(RoomTidyTest, PushingAThingInCountsOnceAndBumpingAChestIsNoMistake) {
  Open("RoomTidy");
  WaitForThing();
  const Vec2 deep{0, -.6f};
  Lift();
  CarryTo(PlaceOf(*Wrong()) + deep + Vec2{1.2f, 0});
  CarryTo(PlaceOf(*Wrong()) + deep);
  EXPECT_FALSE(thing()->isHeld());
  finger.Release();
  WaitForThing();
  EXPECT_EQ(thing()->mistakes, 0);

  for (const Ref<RoomTidyBox>& chest : {Wrong(), Right()}) {
    const Ref<RoomTidyMatchable> pushed = thing();
    Lift();
    CarryTo(PlaceOf(*chest) + Vec2{0, 1.5f});
    CarryTo(PlaceOf(*chest) + deep);
    EXPECT_FALSE(pushed->isHeld());
    finger.Release();
    EXPECT_EQ(pushed->mistakes, 1);
    WaitForThing();
  }
  EXPECT_EQ(logic().matchables().size(), 3u);
}

TEST_F(RoomTidyTest, TwoFingersCarryTwoThingsAndEachIsJudgedByItself) {
  Open("RoomTidy");
  WaitForThing();
  const Ref<RoomTidyMatchable> other = logic().matchables().back();
  thing()->mistakes = 2;
  Lift();
  Finger second(1);
  second.Press(PlaceOf(*other));
  second.Release();
  EXPECT_TRUE(Right()->isHungry()) << "The first thing is still held";

  second.Press(PlaceOf(*other));
  second.MoveTo(logic().BoxFor(*other)->mouth().xy());
  CarryTo(Right()->mouth().xy());
  finger.Release();
  second.Release();
  EXPECT_EQ(logic().matchables().size(), 2u);
  const auto stats = Finish();
  EXPECT_EQ(std::pair(stats.totalCorrectCount, stats.totalErrorCount), std::pair(1, 0)) << "One was shown";
}

TEST_F(RoomTidyTest, TheTutorialShowsTheDragAgainToAChildWhoWaitsAndEndsWithItsRoom) {
  Open("RoomTidy", WithTutorial);
  EXPECT_TRUE(RunUntil(IsHandShown));
  WaitForThing();
  Put(Wrong());
  EXPECT_FALSE(IsHandShown());
  WaitForThing();
  Put(Right());
  EXPECT_TRUE(RunUntil([] { return IsSaid("roomtidy.firstmatch.1"); }));
  EXPECT_TRUE(RunUntil(IsHandShown));
  while (logic().matchables().size() > 1 && WaitForThing()) Put(Right());
  ASSERT_TRUE(WaitForThing());
  Lift();
  EXPECT_TRUE(RunUntil([&] { return !the<MinigameInputStruggleDetector>().isActive(); }));
  DropAt(Right()->mouth().xy());  // just as the drag is about to be shown again
  EXPECT_TRUE(RunUntil([] { return IsSaid("roomtidy.finish.1"); }));
  EXPECT_TRUE(WaitForTutorialEnd());

  ASSERT_TRUE(WaitForThing());
  Lift();
  EXPECT_FALSE(Right()->isHungry());
}

TEST_F(RoomTidyTest, AChildWhoLetsGoTooSoonOrOnlyTapsIsShownTheDragAgain) {
  const auto letGoTooSoon = [&] {
    Lift();
    DropAt({PlaceOf(*thing()).x > 0 ? -3.f : 3.f, 1});
    Run(1);
  };
  const auto tap = [&] {
    Lift();
    finger.Release();
    Run(1);
  };
  for (const Tutorial tutorial : {WithoutTutorial, WithTutorial}) {
    for (const std::function<void()>& touch : {std::function<void()>(letGoTooSoon), {tap}}) {
      Open("RoomTidy", tutorial);
      ASSERT_TRUE(WaitForThing());
      for (int touches = 0; touches < 30 && !IsHandShown(); ++touches) touch();
      ASSERT_TRUE(IsHandShown());
    }
  }
  EXPECT_TRUE(IsSaid("roomtidy.instruction.1"));
  tap();
  EXPECT_TRUE(IsHandShown()) << "No tap ends it now";
  ASSERT_TRUE(WaitForThing());
  Put(Right());
  EXPECT_EQ(logic().matchables().size(), 3u);
}

TEST_F(RoomTidyTest, AChildWhoHasHeardAThingsNameMayThinkInPeace) {
  Open("RoomTidy");
  ASSERT_TRUE(WaitForThing());
  Lift();
  finger.Release();
  EXPECT_FALSE(RunUntil(IsHandShown, 12));

  const auto answerHelp = [this](const char* answer) {
    ASSERT_TRUE(RunUntil([this] { return game->flow->helpScreen->isCurrent(); }, 40));
    Run(1);
    Press(answer);
  };
  for (const Tutorial tutorial : {WithoutTutorial, WithTutorial}) {
    Open("RoomTidy", tutorial);
    ASSERT_TRUE(WaitForThing());
    Put(Right());
    if (tutorial == WithTutorial) {
      while (!logic().isRoomCleared() && WaitForThing()) Put(Right());
      ASSERT_TRUE(WaitForTutorialEnd());
      ASSERT_TRUE(WaitForThing());
    }
    answerHelp("yes");
    ASSERT_TRUE(RunUntil([this] { return !game->flow->isInterrupted(); }));
    game->flow->helpScreen->Push();
    answerHelp("yes");  // it likes to hear that again
    EXPECT_FALSE(RunUntil(IsHandShown, 12)) << "It knows how to put things away";
    for (int names = 0; names < 5; ++names) {
      Lift();
      finger.Release();
      EXPECT_FALSE(RunUntil(IsHandShown, 3)) << "It listens to the things' names";
    }
    answerHelp("no");
    EXPECT_FALSE(RunUntil(IsHandShown, 12)) << "It wants no help";
    answerHelp("yes");
    EXPECT_TRUE(RunUntil(IsHandShown, 12)) << "The words haven't helped it";
  }
}

TEST_F(RoomTidyTest, ComesToItsEndWhateverIsTouched) {
  Open("RoomTidy", WithTutorial);
  PlayWildly(12, 1);
  for (unsigned things = 0; WaitForThing(); ++things) {
    Put(Right());
    if (things < 12) PlayWildly(3, things + 2);
  }
  EXPECT_GT(Finish().totalCorrectCount, 4);
}

}  // namespace Tandrel::RoomTidy
