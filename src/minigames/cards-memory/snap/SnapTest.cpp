#include <set>

#include "app-frame/audio/AudioChannel.h"
#include "engine/core/Random.h"
#include "engine/test/Finger.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "literacy/curriculum/LessonStep.h"
#include "literacy/lumaglyph/Lumaglyph.h"
#include "minigame/test/MinigameTest.h"
#include "minigame/ui/tutorial/MinigameHandUI.h"
#include "minigames/cards-memory/snap/Deck.h"
#include "minigames/cards-memory/snap/SnapCardPilesManager.h"
#include "minigames/cards-memory/snap/SnapGameLogic.h"

namespace Tandrel::Snap {

class SnapTest : public MinigameTest {
 protected:
  static SnapGameLogic& rules() { return *FindAny<SnapGameLogic>(); }
  static bool CanDraw() { return rules().snapUI->drawButton()->interactable(); }
  static bool CanSlap() { return rules().snapUI->snapButtons().front()->interactable(); }

  /// Runs until a card can be drawn; false when the game ends first.
  bool WaitForDeal() {
    EXPECT_TRUE(RunUntil([&] { return isOver() || CanDraw(); }));
    Run(.3f);
    return !isOver() && CanDraw();
  }
  void Draw() {
    Press("draw-card");
    EXPECT_TRUE(RunUntil([&] { return isOver() || CanSlap(); }, 10));
  }
  void DrawUntilSnap() {
    while (!isOver() && !rules().IsSnap() && !HasFailure()) Draw();
  }

  /// How many cards lie face down on that player's pile, once all have come to rest.
  int WonBy(int player) {
    Run(3.2f);
    const Vec3 place = FindAny<SnapCardPilesManager>()->playerPiles.at(player)->position();
    return int(std::ranges::count_if(FindAll<SnapCard>(), [&](const Ref<SnapCard>& card) {
      return Length(card->object().position() - place) < .01f && card->object().forward().z < -.99f;
    }));
  }
  static int Dealt() { return int(rules().piles().activeCards().size()); }
};

TEST_F(SnapTest, EveryDeckEndsOnItsOnlyPair) {
  const struct {
    size_t elements;
    int limit;
    bool isForced;
    std::set<size_t> sizes;
  } cases[] = {{8, 5, false, {2, 3, 4, 5}},
               {8, 2, false, {2}},
               {8, 5, true, {2}},
               {2, 8, false, {2, 3}},
               {0, 5, false, {0}}};
  for (const auto& [count, limit, isForced, expected] : cases) {
    GameElementSet elements(count);
    for (GameElementRef& element : elements) element = MakeGameElement();
    std::set<size_t> sizes;
    for (int deal = 0; deal < 200; ++deal) {
      const GameElementSet deck = MakeDeck(elements, limit, isForced);
      sizes.insert(deck.size());
      if (deck.empty()) continue;
      EXPECT_EQ(deck.back(), deck.end()[-2]);
      EXPECT_EQ(std::set(deck.begin(), deck.end()).size(), deck.size() - 1);
    }
    EXPECT_EQ(sizes, expected);
  }
}

TEST_F(SnapTest, WordsThatBeginAlikeFollowEachOther) {
  GameElementSet elements;
  for (const char* word : {"c-c/a-a1/t-t", "p-p/i-i1/g-g", "c-c/u-u1/p-p", "p-p/e-e1/n-n"})
    elements.push_back(MakeGameElement({.gPCText = GPCText::Parse(word)}));
  for (int deal = 0; deal < 20; ++deal) {
    const GameElementSet deck = MakeDeck(elements, 5, false);
    EXPECT_EQ(deck[0]->gPCText[0], deck[1]->gPCText[0]);
  }
}

TEST_F(SnapTest, OnlyASlapOnAPairWinsTheCards) {
  Open("WordSnap", WithoutTutorial, [&] { game->timer->mainDuration = std::chrono::seconds(120); });
  int rounds = 0, right = 0, shown = 0, won = 0, lost = 0;
  game->flow->roundSetup->onVisit += [&] { ++rounds; };
  const auto win = [&] {
    DrawUntilSnap();
    won += Dealt(), ++right;
    shown += IsHandShown();
    Press("slap");  // while the last card still settles
  };

  ASSERT_TRUE(WaitForDeal());
  Draw();
  Press("slap");
  EXPECT_TRUE(CanDraw()) << "one card is no pair";
  DrawUntilSnap();
  lost += Dealt();
  Press("draw-card");
  EXPECT_TRUE(AudioChannel::GetVOXAudioSource(1)->isPlaying()) << "the missed pair is named";
  EXPECT_TRUE(IsSaid("snap.missed.1"));
  EXPECT_FALSE(CanDraw() || CanSlap());
  EXPECT_EQ(WonBy(opponent), lost);

  for (; WaitForDeal(); win()) {
    Draw(), Draw();
    if (!rules().IsSnap()) break;
  }
  lost += Dealt();
  Press("slap");
  EXPECT_EQ(WonBy(opponent), lost);
  ASSERT_TRUE(WaitForDeal());
  EXPECT_EQ(rounds, 1 + right);

  while (!HasFailure() && WaitForDeal()) {
    win();
    EXPECT_EQ(WonBy(learner), won);
  }
  const auto stats = Finish();
  EXPECT_GT(right, 5);
  EXPECT_EQ(std::pair(stats.totalCorrectCount, stats.totalErrorCount), std::pair(right - shown, 1));
}

TEST_F(SnapTest, APictureLiesBesideAWordOfTheLessonAndOnlyThePictureIsNamed) {
  using enum LetterKey;
  const TandrelDatabase::GameWordsContent words{{S, A, T, P, I, N}, PhonemeKeyUtility::Keys(), {}, {}, 3, 3};
  OpenInLesson("WordSnap", TandrelDatabase::MinigameLessonStep{.literacyContent = words});
  for (int deal = 0; deal < 4 && !HasFailure() && WaitForDeal(); ++deal) {
    DrawUntilSnap();
    const auto [picture, word] = rules().piles().pair();
    ASSERT_TRUE(picture->Get<SnapImageCard>() && word->Get<SnapLumaglyphCard>());
    const std::string shown = word->GetBelow<Lumaglyph>()->text();
    EXPECT_EQ(shown, picture->gameElement()->gPCText.text());
    EXPECT_EQ(shown.find_first_not_of("satpin"), std::string::npos) << shown;

    ASSERT_TRUE(WaitForTask());
    Run(.1f);  // until the speaker has lit up
    Press("speaker");
    Run(.1f);
    EXPECT_EQ(rules().audio->runtimeVOX()->clips, AudioClips{picture->gameElement()->audio});
    Press("slap");
    Run(.4f);
    EXPECT_GT(word->object().forward().z, .99f) << "the word stays in sight while it is said";
    EXPECT_EQ(AudioChannel::GetVOXAudioSource(1)->clip(), word->gameElement()->audio);
  }
  EXPECT_EQ(Finish().totalCorrectCount, 4);
  EXPECT_EQ(stepsEnded, 1);
}

TEST_F(SnapTest, AHandShowsTheWayAfterTwoLostDealsUntilOneIsWon) {
  Open("PictureSnap");
  const auto isPointedAt = [&](const Ref<Button>& button) {
    Run(.3f);
    return IsHandShown() &&
           Length(FindAny<HandUI>()->object().position() - button->object().position()) < .7f;
  };
  const auto draw = rules().snapUI->drawButton(), slap = rules().snapUI->snapButtons().front();
  for (const bool isShown : {false, false, true, false}) {
    ASSERT_TRUE(WaitForDeal());
    EXPECT_EQ(isPointedAt(draw), isShown);
    DrawUntilSnap();
    EXPECT_EQ(isPointedAt(slap), isShown);
    Press(isShown ? "slap" : "draw-card");
  }
}

TEST_F(SnapTest, HelpBringsTheHandOnlyToAChildWhoWantsIt) {
  for (const auto& [answer, isShown] : {std::pair("no", false), {"yes", true}}) {
    Open("WordSnap");
    ASSERT_TRUE(WaitForTask());
    Draw();
    Press("slap");  // at a single card, which is no progress
    EXPECT_TRUE(RunUntil([&] { return game->flow->helpScreen->isCurrent(); }, 30));
    Run(1);
    Press(answer);
    ASSERT_TRUE(RunUntil([&] { return !game->flow->isInterrupted(); }));
    Run(.3f);
    EXPECT_EQ(IsHandShown(), isShown);
  }
}

TEST_F(SnapTest, ReadingPaysInWordSnap) {
  const auto slapIf = [&](bool slaps) { Press(slaps && rules().canSnap() ? "slap" : "draw-card"); };
  ExpectThatReadingPays("WordSnap", {.reader = [&] { slapIf(rules().IsSnap()); },
                                     .stubborn = [&] { slapIf(true); },
                                     .guesser = [&] { slapIf(Random::Value() < .5f); },
                                     .follower = [&] { slapIf(IsHandShown() && rules().IsSnap()); },
                                     .waitForTurn = [&] { return WaitForDeal(); }});
}

TEST_F(SnapTest, TouchingTheCardsTurnsThemUntilAPairLiesOpen) {
  Open("WordSnap", WithoutTutorial, [] { rules().data->shouldForceSnap = true; });
  ASSERT_TRUE(WaitForDeal());
  for (const int pile : {0, 0, 1, 0}) {
    Finger::Tap(rules().piles().cardPiles[pile]->position().xy());
    Run(.6f);
  }
  EXPECT_TRUE(rules().IsSnap());
}

TEST_F(SnapTest, TheTutorialOpensOneButtonAtATimeAndRemindsAChildWhoWaits) {
  Open("PictureSnap", WithTutorial);
  const auto waitForReminder = [&](const std::string& line, const Ref<Button>& button) {
    ASSERT_TRUE(RunUntil([&] { return IsSaid(line); }));
    ASSERT_TRUE(RunUntil([&] { return !IsSaid(line); }));
    ASSERT_TRUE(RunUntil([&] { return IsSaid(line); }, 11)) << line;
    Run(.2f);
    EXPECT_FALSE(CanDraw() || CanSlap());
    EXPECT_LT(Length(FindAny<HandUI>()->object().position() - button->object().position()), .7f);
    ASSERT_TRUE(RunUntil([&] { return button->interactable(); }, 6)) << line;
    EXPECT_NE(CanDraw(), CanSlap());
  };
  Run(1.5f);
  Finger::Tap(rules().piles().cardPiles[0]->position().xy());  // too early
  for (const char* line : {"snap.draw.1", "snap.drawagain.1"}) {
    waitForReminder(line, rules().snapUI->drawButton());
    Press("draw-card");
  }
  Run(1);
  EXPECT_TRUE(rules().IsSnap());
  EXPECT_FALSE(CanDraw() || CanSlap());
  EXPECT_EQ(rules().snapUI->snapButtons().front()->Get<CanvasGroup>()->alpha, 1) << "The line speaks of it";
  waitForReminder("snap.picturepair.1", rules().snapUI->snapButtons().front());
  Press("slap");
  EXPECT_TRUE(RunUntil([] { return IsSaid("snap.end.1"); }));

  ASSERT_TRUE(WaitForTask());
  EXPECT_EQ(FindAll<SnapCard>().size(), 2) << "the tutorial's cards have gone";
  DrawUntilSnap();
  Press("draw-card");
  EXPECT_TRUE(IsSaid("snap.missed.1"));
}

TEST_F(SnapTest, EitherOfTwoPlayersWinsTheCardsForBothAndTwoSlapsCountOnce) {
  Open("SnapTwoPlayer");
  const auto buttons = rules().snapUI->snapButtons();
  ASSERT_EQ(buttons.size(), 2);
  int won = 0;
  for (const std::vector<int>& players : {std::vector{0}, {1}, {1, 0}}) {
    ASSERT_TRUE(WaitForDeal());
    DrawUntilSnap();
    won += Dealt();
    for (const int player : players) Finger::Tap(*buttons[player]);
    EXPECT_EQ(WonBy(learner), won);
  }
  const auto stats = Finish();
  EXPECT_EQ(std::pair(stats.totalCorrectCount, stats.totalErrorCount), std::pair(3, 0));
}

TEST_F(SnapTest, SpriteCardsStayInSightWhileTheyAreNamedAndThenGoToTheWinner) {
  Open("SpriteCardSnap");
  for (const bool slaps : {true, false}) {
    ASSERT_TRUE(WaitForDeal());
    DrawUntilSnap();
    const auto dealt = rules().piles().activeCards();
    const auto [picture, word] = rules().piles().pair();
    EXPECT_TRUE(picture->showsPicture() && !word->showsPicture());
    Press(slaps ? "slap" : "draw-card");
    Run(.4f);
    EXPECT_EQ(word->GetBelow<Lumaglyph>()->text(), picture->gameElement()->gPCText.text());
    Run(3.2f);
    for (const Ref<PlayingCard>& card : dealt) {
      const Vec3 place = card->object().position();
      EXPECT_TRUE(slaps ? place.y < -5 : place.x < -5)
          << "the learner sits in front, the opponent on the left";
      EXPECT_TRUE(card->object().children().empty());
    }
  }
  EXPECT_EQ(Finish().totalCorrectCount, 1);
}

TEST_F(SnapTest, NothingStopsIt) {
  for (unsigned seed = 0; const char* form : {"WordSnap", "SnapTwoPlayer", "SpriteCardSnap"}) {
    for (const Tutorial tutorial : {WithTutorial, WithoutTutorial}) {
      Open(form, tutorial);
      for (int stretch = 0; stretch < 60 && !isOver(); ++stretch) {
        PlayWildly(.5f, ++seed);
        Finger::Tap(seed % 3 ? *rules().snapUI->drawButton() : *rules().snapUI->snapButtons().front());
      }
      while (WaitForTask() && !HasFailure()) {
        ASSERT_TRUE(RunUntil([&] { return isOver() || CanDraw() || CanSlap(); }));
        Run(.5f);
        if (!isOver()) Press(rules().IsSnap() ? "slap" : "draw-card");
      }
      Finish();
    }
  }
}

}  // namespace Tandrel::Snap
