#pragma once

#include "minigame/framework/LerpVariables.h"
#include "minigame/models/rounds/MinigameTargets.h"
#include "minigame/ui/actors/MinigameObstacles.h"
#include "minigame/ui/input/MinigameInputUI.h"
#include "minigames/cards-memory/fishing/FishingAudio.h"
#include "progress/MinigameVariables.h"

namespace Tandrel::Fishing {

/// How the game is tuned. The fish grow faster and more as the child gets better.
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
  Event<> onFishTouched;  ///< The child has tried a finger in place of the disk.

  /// The round's, those on the boat too.
  const std::vector<Ref<Fish>>& fishes() const { return _fishes; }
  /// How many right answers the round still needs.
  int taskSequenceCount() const { return _taskSequenceCount; }
  bool hasCaughtAllFish() const { return _taskSequenceCount == 0; }

  void SetupComplexity();
  virtual void SetupRound(const RoundElements& round) = 0;
  /// The disks stay so through a pause. They don't open once the catch is complete.
  void SetInteractable(bool value);
  void ShowFishes(bool value) { targets->ShowAllTargets(value); }
  /// Helps a child who has made mistakes.
  virtual void ShowTheWay() {}
  /// Celebrates the catch. A second call takes the place of the first one's `onComplete`.
  void NextRoundDelayedTransition(Event<> onComplete);
  void CleanupGame();

 protected:
  void OnEnableModule() override;
  void CleanupFishes();
  /// Lets the targets that have been spawned swim, and readies the boat for the right ones.
  void ReleaseFishes(const GameElement& wanted);

  Needs<MinigameTargets> targets{*this};
  Needs<Boat> boat{*this};
  Needs<FishingAudio> audio{*this};

 private:
  /// The window that the hooked fish has earned, or nothing.
  virtual std::optional<int> Judge(const Fish& fish) = 0;
  /// Between the last fish's landing and the cheer.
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

/// Every fish is right.
class FunFishingGameLogic : public FishingGameLogic {
  void SetupRound(const RoundElements& round) override;
  std::optional<int> Judge(const Fish&) override { return int(fishes().size()) - taskSequenceCount(); }
};

}  // namespace Tandrel::Fishing
