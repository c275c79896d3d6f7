#pragma once

#include "minigames/cards-memory/fishing/Boat.h"
#include "minigames/cards-memory/fishing/Fish.h"

namespace Engine {
class Line;
}

namespace Tandrel::Fishing {

/// The rod, whose hook is drawn as a lifebuoy on a line. The hook flies to where the child aims and lifts a
/// fish to the rod; from there the fish hops into its window or back into the sea.
class FishingRod : public MinigameModule {
 public:
  FishingRod();

  Vec3 hookDestinationPoint;
  float rodHookMoveSpeed = 32;
  float maxHookToPointerDelta = 1;
  float castDelay = .15f, reelDuration = .7f;

  Event<> onRodCast, onRodReel, onHookOnPointer, onHookBackToRodStartPoint;
  /// The handler of `onHookFish` must call `StoreHookedFish`.
  Event<Ref<Fish>> onHookFish, onStoreHookedFish, onThrowHookedFish;

  bool isHookOnPointer() const;
  /// Whether a fish is on its way to the boat or back.
  bool isCarrying() const { return _fishUnderWay > 0; }

  void CastHook();
  /// Hooks the fish at the destination, if the hook has got there.
  void EvaluateHook();
  void ReelHook();
  /// Carries the hooked fish into that window of the boat, or without an index back to where it swam.
  void StoreHookedFish(std::optional<int> boatPositionIndex);

 private:
  enum class State { Idle, Cast, Reeling };

  void OnLateFrame() override;
  void Begin(State state, Routine motion);
  Routine Cast();
  Routine Reel();
  Routine StoreHookedFishRoutine(Ref<Fish> fish, std::optional<int> boatPositionIndex);
  Routine Store(Ref<Fish> fish, int boatPositionIndex);
  Routine ThrowBack(Ref<Fish> fish, Vec3 home);
  Vec3 rodHookStartPoint() const;

  Needs<Boat> _boat{*this};
  Ref<Line> _line;
  Ref<SceneObject> _hook, _ring, _splash;
  State _state = State::Idle;
  RoutineHandle _motion;
  Ref<Fish> _hookedFish;
  int _fishUnderWay = 0;
};

}  // namespace Tandrel::Fishing
