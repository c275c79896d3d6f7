#include "app-frame/audio/AudioChannel.h"
#include "engine/drawing/View.h"
#include "engine/test/Finger.h"
#include "foundation/collections/ListExtensions.h"
#include "literacy/curriculum/LessonStep.h"
#include "minigame/models/MinigameCorrectnessCounter.h"
#include "minigame/test/MinigameTest.h"
#include "minigames/runners-builders/lumaglyph-builder/LumaglyphBuilderControllers.h"

namespace Tandrel::LumaglyphBuilder {

class LumaglyphBuilderTest : public MinigameTest {
 protected:
  using Kind = LumaglyphBuilderElement::Kind;
  using Slot = Ref<LumaglyphBuilderSlot>;
  using Piece = Ref<LumaglyphBuilderPiece>;

  LumaglyphBuilderGameLogic& logic() const { return the<LumaglyphBuilderGameLogic>(); }
  static Vec2 PlaceOf(const Component& thing) { return thing.object().position().xy(); }

  Slot OpenSlot(Kind kind, int index) const {
    for (const Slot& slot : logic().openSlots()) {
      if (slot->kind == kind && slot->index == index) return slot;
    }
    return {};
  }
  /// One of the slot's kind that fits no slot at all.
  Piece DecoyFor(const Slot& slot) const {
    for (const Piece& piece : logic().allPieces()) {
      const auto fits = [&](const Slot& open) { return piece->Matches(*open); };
      if (piece->kind == slot->kind && !piece->isMatched() && std::ranges::none_of(logic().openSlots(), fits))
        return piece;
    }
    return {};
  }

  /// What is painted on the hull, with "_" for a hole.
  std::string Hull() const {
    std::string seen;
    for (const LumaglyphGPC& part : the<WordBoat>().word().gpcs())
      seen += part.grapheme.isVisible() ? part.gpc.grapheme : "_";
    return seen;
  }

  /// Runs until it is the child's turn and everything is at rest. False once the game is over.
  bool WaitForPieces() {
    EXPECT_TRUE(RunUntil([&] { return !WaitForTask() || !logic().openSlots().empty(); }));
    if (isOver()) return false;
    Run(.7f);
    return true;
  }

  static void Drag(const Piece& piece, Vec2 to, Finger finger = Finger()) {
    ASSERT_TRUE(piece);
    finger.Press(PlaceOf(*piece));
    finger.MoveTo(to);
    finger.Release();
  }
  void Fill(const Slot& slot) { Drag(logic().PieceFor(*slot), PlaceOf(*slot)); }

  /// All of the word has gone overboard.
  void OpenWith(const std::string& word) {
    Open("LumaglyphBuilder");
    WaitForPieces();
    logic().data.hiddenPhonemePercent = logic().data.hiddenGraphemesPercent = {1, 1};
    logic().SetupRound({.targets = {{MakeGameElement({.gPCText = GPCText::Parse(word)})}}});
    the<MinigameLifecycle>().TaskSequenceStart(logic().taskSequenceCount());
    Run(WordBoat::secondsToSail + .1f);
  }
};

TEST_F(LumaglyphBuilderTest, IsPlayedToItsEnd) {
  Open("LumaglyphBuilder");
  int right = 0, wrong = 0;
  while (WaitForPieces()) {
    const Slot slot = logic().openSlots()[0];
    const bool isWrong = (right + wrong) % 5 == 1;
    Drag(isWrong ? DecoyFor(slot) : logic().PieceFor(*slot), PlaceOf(*slot));
    ++(isWrong ? wrong : right);
  }
  const auto stats = Finish();
  EXPECT_GT(right, 9);
  EXPECT_EQ(std::pair(stats.totalCorrectCount, stats.totalErrorCount), std::pair(right, wrong));
}

TEST_F(LumaglyphBuilderTest, ReadingPaysInLumaglyphBuilder) {
  const auto slot = [&] { return logic().openSlots()[0]; };
  const auto tryLoose = [&](bool isAny) {
    std::vector<Piece> loose = logic().allPieces();
    std::erase_if(loose,
                  [&](const Piece& piece) { return piece->isMatched() || piece->kind != slot()->kind; });
    Drag(isAny ? RandomItem(loose) : loose.front(), PlaceOf(*slot()));
  };
  const auto followGlow = [&] {
    const Piece right = logic().PieceFor(*slot());
    Drag(right->isGlowing() ? right : DecoyFor(slot()), PlaceOf(*slot()));
  };
  ExpectThatReadingPays("LumaglyphBuilder", {.reader = [&] { Fill(slot()); },
                                             .stubborn = [&] { tryLoose(false); },
                                             .guesser = [&] { tryLoose(true); },
                                             .follower = followGlow,
                                             .waitForTurn = [&] { return WaitForPieces(); }});
}

TEST_F(LumaglyphBuilderTest, ALessonsWordKeepsToWhatIsTaughtAndMistakesBringHelp) {
  using enum LetterKey;
  using Sound = PhonemeKey;
  const GameWordsContent taught{{S, A, T, P}, {Sound::S, Sound::A1, Sound::T, Sound::P}, {}, {}, 3, 3};
  OpenInLesson("LumaglyphBuilder", TandrelDatabase::MinigameLessonStep{.literacyContent = taught});
  ASSERT_TRUE(WaitForPieces());
  for (const Piece& piece : logic().allPieces())
    EXPECT_TRUE(Contains(taught.mainPhonemeKeySet, piece->gpc.phoneme));

  const Slot slot = logic().openSlots()[0];
  const Piece decoy = DecoyFor(slot);
  const Vec2 home = PlaceOf(*decoy);
  for (const bool glows : {false, true}) {
    Drag(decoy, PlaceOf(*slot));
    WaitForPieces();
    EXPECT_LT(Length(PlaceOf(*decoy) - home), .01f);
    EXPECT_EQ(logic().PieceFor(*slot)->isGlowing(), glows);
  }

  const auto& counter = the<MinigameCorrectnessCounter>();
  for (const Slot& next : {logic().openSlots().back(), slot}) {
    Fill(next);
    WaitForPieces();
    EXPECT_EQ(counter.totalCorrectEventCount(), 1) << "Only the piece that didn't glow is the child's own";
  }
}

TEST_F(LumaglyphBuilderTest, TwinsFillOneSlotEachAndASilentLetterHasNoSeat) {
  OpenWith("p-p/i-i2/p-p/e");
  EXPECT_EQ(logic().taskSequenceCount(), 7);
  EXPECT_FALSE(OpenSlot(Kind::Phoneme, 3));
  const Vec2 third = PlaceOf(*OpenSlot(Kind::Grapheme, 2));
  Fill(OpenSlot(Kind::Grapheme, 2));
  WaitForPieces();
  EXPECT_EQ(Hull(), "__p_");
  Drag(logic().PieceFor(*OpenSlot(Kind::Grapheme, 0)), third);
  WaitForPieces();
  EXPECT_EQ(Hull(), "__p_");
  Fill(OpenSlot(Kind::Grapheme, 3));
  EXPECT_FALSE(AudioChannel::GetVOXAudioSource(1)->isPlaying()) << "The praise speaks next";
  while (!logic().CheckForRoundCompletion() && WaitForPieces()) Fill(logic().openSlots().back());
  Run(.5f);
  EXPECT_EQ(Hull(), "pipe");
}

TEST_F(LumaglyphBuilderTest, OnlyADropOnAWrongSlotOfThePiecesKindIsAMistake) {
  OpenWith("s-s/u-u1/n-n");
  const Slot first = OpenSlot(Kind::Grapheme, 0), last = OpenSlot(Kind::Grapheme, 2);
  const Piece plank = logic().PieceFor(*first), swimmer = logic().PieceFor(*OpenSlot(Kind::Phoneme, 0));
  const Rect screen = View::Current().area();
  const Vec2 brushingLast = PlaceOf(*last) + Vec2{last->size().x / 2 + .6f, 0};
  for (const auto& [piece, to] :
       {std::pair(swimmer, PlaceOf(*last)), {plank, brushingLast}, {swimmer, screen.max}}) {
    const Vec2 home = PlaceOf(*piece);
    Drag(piece, to);
    Run(1.5f);
    EXPECT_LT(Length(PlaceOf(*piece) - home), .05f);
  }
  Drag(swimmer, screen.min);
  Run(1.5f);
  EXPECT_LT(Length(PlaceOf(*swimmer) - screen.min), 1.3f) << "On the water it stays";
  EXPECT_TRUE(screen.Grown(-.7f).Contains(PlaceOf(*swimmer)));
  EXPECT_EQ(the<MinigameCorrectnessCounter>().totalErrorEventCount(), 0);

  const Slot second = OpenSlot(Kind::Grapheme, 1);
  Drag(plank, PlaceOf(*second) - Vec2{second->size().x / 2 - .1f, 0});  // it brushes the first
  WaitForPieces();
  EXPECT_EQ(Hull(), "___");
  Drag(plank, PlaceOf(*first) + Vec2{0, first->size().y / 2 + .3f});
  Run(.5f);
  EXPECT_EQ(Hull(), "s__");

  WaitForPieces();
  Finger().Press(PlaceOf(*swimmer));
  EXPECT_TRUE(RunUntil([&] { return game->flow->helpScreen->isCurrent(); }))
      << "Who holds on to it may be stuck";
  EXPECT_EQ(Finish().totalErrorCount, 1);
}

TEST_F(LumaglyphBuilderTest, PiecesThatComeDuringThePraiseWaitForTheirTurn) {
  OpenWith("s-s/u-u1/n-n");
  for (int index = 0; index < 3; ++index) {
    const Slot slot = OpenSlot(Kind::Grapheme, index);
    Drag(logic().PieceFor(*slot), PlaceOf(*slot), Finger(index));
  }
  Run(.4f);
  EXPECT_EQ(Hull(), "s__");
  EXPECT_TRUE(RunUntil([&] { return Hull() == "sun"; }, 10));
  EXPECT_EQ(Finish().totalCorrectCount, 3);
}

TEST_F(LumaglyphBuilderTest, TheTutorialShowsTheWayAgainUntilTheWordIsWhole) {
  Open("LumaglyphBuilder", WithTutorial);
  const auto isShowing = [&] { return the<MinigameSpotlightUI>().isShown(); };
  EXPECT_TRUE(RunUntil(isShowing));
  EXPECT_TRUE(IsHandShown());
  WaitForPieces();
  const Slot slot = logic().openSlots()[0];
  Drag(DecoyFor(slot), PlaceOf(*slot));
  EXPECT_TRUE(RunUntil([&] { return game->flow->roundPrompt->isCurrent(); }));
  WaitForPieces();
  Fill(slot);
  while (!logic().CheckForRoundCompletion() && RunUntil(isShowing)) {
    Fill(logic().openSlots()[0]);  // what comes meanwhile is judged afterwards
    RunUntil([&] { return !isShowing(); });
  }

  EXPECT_TRUE(RunUntil([] { return IsSaid("lumaglyphbuilder.end.1"); }));
  EXPECT_TRUE(WaitForTutorialEnd());
  EXPECT_TRUE(logic().allPieces().empty());
  EXPECT_TRUE(WaitForPieces());
  EXPECT_TRUE(game->flow->roundStart->isCurrent());
}

TEST_F(LumaglyphBuilderTest, ComesToItsEndWhateverIsTouched) {
  Open("LumaglyphBuilder", WithTutorial);
  for (unsigned drags = 0; WaitForPieces(); ++drags) {
    Fill(logic().openSlots().back());
    if (drags < 14) PlayWildly(3, drags);
  }
}

TEST_F(LumaglyphBuilderTest, TheShareThatIsHiddenRunsFromOneToAll) {
  const std::pair<float, size_t> cases[] = {{-1, 1}, {0, 1}, {.3333f, 1}, {.5f, 2}, {1, 4}, {2, 4}};
  for (const auto& [percent, count] : cases)
    EXPECT_EQ(AllocateHiddenPieceInfos({0, 1, 2, 3}, percent).size(), count) << percent;
  EXPECT_TRUE(AllocateHiddenPieceInfos({}, 1).empty());
}

}  // namespace Tandrel::LumaglyphBuilder
