#pragma once

#include "minigame/framework/LerpVariables.h"
#include "minigame/models/rounds/MinigameTargets.h"
#include "minigame/ui/actors/MinigameObstacles.h"
#include "minigame/ui/input/MinigameInputUI.h"
#include "minigames/cards-memory/fishing/FishingAudio.h"
#include "progress/MinigameVariables.h"

namespace Tandrel::Fishing {

/// How the game is tuned. With the gaming adaptiveness the fish get faster and more numerous.
struct FishingMinigameData {
  Ref<Shoal> fishBoidsController;  ///< A round's fish appear anywhere within its bounds.
  float fishSpawnEntryDuration = 1, fishSpawnEntrySpeed = 1.6f;
  FloatLerp fishSpeed{.55f, 1.1f, MinigameVariables::gamingAdaptiveness};
  float transitionDelayAmount = 2.2f;
  IntReference complexityIndex = MinigameVariables::complexityIndex;
  float speedPerComplexity = .2f;
  IntLerp decoyCount{2, 4, MinigameVariables::gamingAdaptiveness};
  IntLerp fishCountPerRound{3, 6, MinigameVariables::gamingAdaptiveness};
};

/// The rules that both forms share: a flock in the sea, and a window on the boat for each fish that is
/// wanted.
class FishingGameLogic : public GameLogicController {
 public:
  FishingMinigameData data;

  Event<> onCorrectTarget, onErrorTarget;
  Event<> onFishTouched;  ///< The child has touched a fish instead of using the disk.

  /// All fish of the round, including those on the boat.
  const std::vector<Ref<Fish>>& fishes() const { return _fishes; }
  /// How many right answers the round still needs.
  int taskSequenceCount() const { return _taskSequenceCount; }
  bool hasCaughtAllFish() const { return _taskSequenceCount == 0; }

  void SetupComplexity();
  virtual void SetupRound(const RoundElements& round) = 0;
  /// Opens or closes the disks; a pause doesn't change that. They stay closed once all wanted fish are
  /// caught.
  void SetInteractable(bool value);
  void ShowFishes(bool value) { targets->ShowAllTargets(value); }
  /// Helps a child who has made mistakes.
  virtual void ShowTheWay() {}
  /// Celebrates the finished round, then calls `onComplete`. A second call meanwhile only replaces
  /// `onComplete`.
  void NextRoundDelayedTransition(Event<> onComplete);
  void CleanupGame();

 protected:
  void OnEnableModule() override;
  void CleanupFishes();
  /// Puts the spawned targets into the shoal, and gives the boat a window for each right one.
  void ReleaseFishes(const GameElement& wanted);

  Needs<MinigameTargets> targets{*this};
  Needs<Boat> boat{*this};
  Needs<FishingAudio> audio{*this};

 private:
  /// Returns the index of the hooked fish's window on the boat, or nothing for a wrong fish.
  virtual std::optional<int> Judge(const Fish& fish) = 0;
  /// Runs after the last fish has landed and before the celebration.
  virtual Routine Review() { co_return; }

  void OnHookFish(Ref<Fish> fish);
  void OnThrowHookedFish(Ref<Fish> fish);
  void OnTouchFish(const Fish& fish);
  Vec2 FindRoom() const;
  Routine FishEntrySpeedControlRoutine();
  Routine Transition();

  Needs<MinigameObstacles> _obstacles{*this};
  Needs<MinigameInputDiskUI> _diskUI{*this};
  Needs<FishingRod> _rod{*this};
  std::vector<Ref<Fish>> _fishes;
  int _taskSequenceCount = 0;
  RoutineHandle _entryRoutine, _nextRoundRoutine;
  Event<> _onTransitionComplete;
};

/// The form without letters, in which every fish is right.
class FunFishingGameLogic : public FishingGameLogic {
  void SetupRound(const RoundElements& round) override;
  std::optional<int> Judge(const Fish&) override { return int(fishes().size()) - taskSequenceCount(); }
};

}  // namespace Tandrel::Fishing
