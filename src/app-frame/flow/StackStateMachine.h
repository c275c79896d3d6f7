#pragma once

#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Log.h"
#include "foundation/Names.h"

namespace Zelmor {

/// A stack of states that needs no scene objects. T is a pointer or a `Ref`; an empty one is ignored. For a
/// delayed move, write `After(1, [=, this] { states.PushState(menu); })`.
template <class T>
class StackStateMachine {
 public:
  Event<T, T> onEnter;     ///< The state that was set or pushed, and the one before it.
  Event<T, T> onExit;      ///< The state that is gone, and the one that follows.
  Event<T, T> onResume;    ///< The state that came back, and the one that was popped.
  Event<T, T> onOverride;  ///< The state that was covered, and the one pushed on it.
  bool debugMode = false;  ///< Logs every pop.

  T currentState() const { return _states.empty() ? T() : _states.back(); }
  /// All states, the current one first.
  std::vector<T> states() const { return {_states.rbegin(), _states.rend()}; }
  int stateStackCount() const { return int(_states.size()); }
  bool IsStateStackEmpty() const { return _states.empty(); }
  static bool IsStateNull(const T& state) { return !state; }
  bool IsStateDuplicate(const T& state) const { return !_states.empty() && _states.back() == state; }

  /// Pops every state, then puts this one in place of the last.
  void SetState(T state) {
    if (!IsNew(state)) return;
    const T previous = currentState();
    PopAllStates();
    if (!_states.empty()) {
      onExit(previous, state);
      _states.pop_back();
    }
    Enter(state, previous);
  }

  void PushState(T state) {
    if (!IsNew(state)) return;
    const T previous = currentState();
    if (!_states.empty()) onOverride(previous, state);
    Enter(state, previous);
  }

  /// Pops the current state unless it is the only one. Returns the state that is current afterwards.
  T PopState() {
    if (_states.size() < 2) return currentState();
    const T popped = currentState();
    _states.pop_back();
    LogType("Exitting: ", popped);
    onExit(popped, currentState());
    LogType("Resuming: ", currentState());
    onResume(currentState(), popped);
    return currentState();
  }

  void PopAllStates() {
    while (_states.size() > 1) PopState();
  }

 private:
  bool IsNew(const T& state) const { return !IsStateNull(state) && !IsStateDuplicate(state); }
  void LogType(const char* what, const T& reference) const {
    if (!debugMode) return;
    const auto& state = *reference;
    Log::Info(what + ShortTypeName(typeid(state)));
  }
  void Enter(const T& state, const T& previous) {
    _states.push_back(state);
    onEnter(state, previous);
  }

  std::vector<T> _states;
};

}  // namespace Zelmor
