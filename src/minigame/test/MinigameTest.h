#pragma once

#include "engine/test/TestApp.h"
#include "minigame/Minigame.h"
#include "progress/MinigameStats.h"

namespace TandrelDatabase {
class LessonStep;
}

namespace Tandrel {

/// Plays a game as a child would, and gets past the screens that all games share.
///
///   Open("Fishing");
///   while (WaitForTask()) Catch(TheRightFish());
///   EXPECT_GT(Finish().totalCorrectCount, 5);
class MinigameTest : public TestApp {
 protected:
  enum Tutorial { WithoutTutorial, WithTutorial };

  /// Loads the game, and runs until it or its tutorial starts. `setUp` comes before the game's first step.
  void Open(const std::string& scene, Tutorial tutorial = WithoutTutorial, std::function<void()> setUp = {});
  void Open(void (*build)(Scene&), Tutorial tutorial = WithoutTutorial, std::function<void()> setUp = {});
  /// The same at that level of `MinigameComplexity`, as if the child had picked it.
  void OpenAt(const std::string& scene, int level, Tutorial tutorial = WithoutTutorial,
              std::function<void()> setUp = {});
  /// The same beside another scene, as that step of a running lesson.
  void OpenInLesson(const std::string& scene, const TandrelDatabase::LessonStep& step);

  /// The same for a game that something else has just loaded.
  void Enter(Tutorial tutorial = WithoutTutorial, const std::function<void()>& setUp = {});

  /// Leaves the screen before or after the game that is open now, if any.
  void PassScreens();
  /// Runs frames until the condition holds; false when it doesn't within so many seconds.
  bool RunUntil(const std::function<bool()>& condition, float seconds = 30);
  /// Runs until a task is open and nobody speaks, past the screen that ends a tutorial. False once the game
  /// is over; a game that gets stuck fails the test.
  bool WaitForTask();
  /// Runs until the screen that ends the tutorial is there, and leaves it open.
  bool WaitForTutorialEnd();
  /// Lets the game come to its end without another touch, leaves it, and returns the stats that it has
  /// reported.
  TandrelBackend::MinigameStats Finish();
  /// Taps the thing that has this text, picture or name.
  static void Press(const std::string& look);
  /// For so many seconds, or until the game is over: taps all over the play field, asks for prompts, pauses,
  /// opens the help and turns to other apps, in an order that the seed settles.
  void PlayWildly(float seconds, unsigned seed);

  bool isOver() const { return !game || game->flow->isOver(); }
  static bool IsSaid(const std::string& audioKey);
  /// Whether the first hand of the scene's `MinigameHandUI` is visible.
  static bool IsHandShown();
  /// The game's part of that type.
  template <class T>
  T& the() const {
    return *game->GetBelow<T>();
  }

  /// How four children give one answer each in a reading game, with their fingers.
  struct Children {
    std::function<void()> reader;    ///< Gives the right answer.
    std::function<void()> stubborn;  ///< Always gives the same answer, such as the leftmost.
    std::function<void()> guesser;   ///< Gives a random answer.
    /// Gives the answer that a hand or a glow shows; until then, a wrong one.
    std::function<void()> follower;
    std::function<bool()> waitForTurn;  ///< Optional: replaces `WaitForTask` in a game that it doesn't fit.
  };
  /// Has each child play the game to its end as a newcomer. The reader must have more than twice as many
  /// right answers, less the wrong ones, as any other. None of the others may be rated a fast reader, and the
  /// follower must get no credit at all. Returns the reader's stats.
  TandrelBackend::MinigameStats ExpectThatReadingPays(const std::string& scene, const Children& children);

  Ref<Minigame> game;
  int stepsEnded = 0;  ///< How often the game has told a lesson to go on.

 private:
  struct Record;

  Record PlayAs(const std::string& scene, const std::function<void()>& child, const Children& children);

  std::optional<TandrelBackend::MinigameStats> _reported;
  int _waitsSinceFailure = 0;
};

}  // namespace Tandrel
