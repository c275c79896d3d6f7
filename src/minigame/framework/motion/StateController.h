#pragma once

#include "engine/core/Component.h"
#include "foundation/variables/GenericVariable.h"

namespace Tandrel {
class SimpleAISteeringBehaviour2D;
}

namespace Tandrel::PluggableFiniteStateMachine {

class State;
class StateController;

using Action = std::function<void(StateController&)>;
using Decision = std::function<bool(StateController&)>;

/// Steers from waypoint to waypoint, round and round.
void PatrolAction(StateController& controller);
void IdleAction(StateController& controller);
/// True once the controller has spent five seconds in its state.
bool CoinFlipDecision(StateController& controller);

/// The state that each result of a decision leads to; an empty one means staying in the present state.
struct Transition {
  Decision decision;
  Ref<State> trueState = {}, falseState = {};
};

/// What an actor does in each frame while it is in this state, and what takes it out. Many actors can share
/// one.
///
///   resting.actions = {IdleAction};
///   resting.transitions = {{CoinFlipDecision, patrolling}};
class State : public Asset {
 public:
  std::vector<Action> actions;
  /// All are checked in each frame; the last one that names a state wins.
  std::vector<Transition> transitions;

  void UpdateState(StateController& controller) const;
};

/// Takes one actor from state to state. The actor's object also needs a `SimpleAISteeringBehaviour2D`.
class StateController : public Component {
 public:
  Ref<State> currentState;  ///< The scene sets the first state.
  std::vector<Ref<SceneObject>> waypoints;
  int nextWaypointIndex = 0;
  Ref<BoolVariable> shouldSetActive;  ///< Optional: `isActive` follows each change of this variable.

  /// The controller is inactive at first. Setting this switches the steering too.
  bool isActive() const { return _isActive; }
  void isActive(bool value);
  SimpleAISteeringBehaviour2D& steering() const;

  /// Restarts the state's time, also when `nextState` is the current state.
  void TransitionToState(const Ref<State>& nextState);
  /// Each call adds this frame's time to the time spent in the state.
  bool CheckIfCountdownElapsed(float durationSeconds);

 private:
  void OnEnabled() override;
  void OnFrame() override;

  bool _isActive = false;
  float _stateTimeElapsedSeconds = 0;
};

}  // namespace Tandrel::PluggableFiniteStateMachine
