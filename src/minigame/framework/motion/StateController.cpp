#include "minigame/framework/motion/StateController.h"

#include "engine/core/Error.h"
#include "engine/core/Time.h"
#include "minigame/framework/motion/SimpleAI.h"

namespace Tandrel::PluggableFiniteStateMachine {

void PatrolAction(StateController& controller) {
  const int count = int(controller.waypoints.size());
  int& next = controller.nextWaypointIndex;
  if (next < 0 || next >= count) throw OutOfRangeError("No such waypoint");
  SimpleAISteeringBehaviour2D& steering = controller.steering();
  steering.SetDestination(controller.waypoints[next]->position());
  steering.isActive = true;
  if (steering.hasReachedDestination()) next = (next + 1) % count;
}

void IdleAction(StateController& controller) { controller.steering().isActive = false; }

bool CoinFlipDecision(StateController& controller) { return controller.CheckIfCountdownElapsed(5); }

void State::UpdateState(StateController& controller) const {
  for (const Action& action : actions) {
    if (action) action(controller);
  }
  for (const auto& [decision, trueState, falseState] : transitions) {
    controller.TransitionToState(decision(controller) ? trueState : falseState);
  }
}

void StateController::OnEnabled() {
  if (shouldSetActive) Listen(shouldSetActive->onValueChanged, [this](bool value) { isActive(value); });
}

void StateController::OnFrame() {
  if (_isActive) currentState->UpdateState(*this);
}

void StateController::isActive(bool value) { _isActive = steering().isActive = value; }

SimpleAISteeringBehaviour2D& StateController::steering() const { return *Get<SimpleAISteeringBehaviour2D>(); }

void StateController::TransitionToState(const Ref<State>& nextState) {
  if (!nextState) return;
  currentState = nextState;
  _stateTimeElapsedSeconds = 0;
}

bool StateController::CheckIfCountdownElapsed(float durationSeconds) {
  _stateTimeElapsedSeconds += Time::delta();
  return _stateTimeElapsedSeconds >= durationSeconds;
}

}  // namespace Tandrel::PluggableFiniteStateMachine
