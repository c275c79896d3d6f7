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
/// Yes after five seconds in a state.
bool CoinFlipDecision(StateController& controller);

/// Where each answer to a question leads; nowhere means to remain.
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
  std::vector<Transition> transitions;  ///< All are asked; the last one that leads away wins.

  void UpdateState(StateController& controller) const;
};

/// Takes one actor, which has a steering beside this, from state to state.
class StateController : public Component {
 public:
  Ref<State> currentState;  ///< The scene sets the first one.
  std::vector<Ref<SceneObject>> waypoints;
  int nextWaypointIndex = 0;
  Ref<BoolVariable> shouldSetActive;  ///< A switch that it follows, if there is one.

  /// It starts switched off. The steering goes on and off with it.
  bool isActive() const { return _isActive; }
  void isActive(bool value);
  SimpleAISteeringBehaviour2D& steering() const;

  /// Starts the state's time anew, also that of the current one.
  void TransitionToState(const Ref<State>& nextState);
  /// Counts this frame as spent in the state, with each call.
  bool CheckIfCountdownElapsed(float durationSeconds);

 private:
  void OnEnabled() override;
  void OnFrame() override;

  bool _isActive = false;
  float _stateTimeElapsedSeconds = 0;
};

}  // namespace Tandrel::PluggableFiniteStateMachine
