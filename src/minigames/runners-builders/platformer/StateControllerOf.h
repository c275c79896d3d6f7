#pragma once

#include "engine/core/Ref.h"
#include "foundation/collections/ListExtensions.h"

namespace Tandrel::Platformer {

/// The state that a character is in. The character sets it in every frame, and listeners hear of changes
/// only, in the order in which they subscribed.
template <class State>
class StateControllerOf {
 public:
  class IListener {
   public:
    virtual ~IListener() = default;
    virtual void OnChangeState(State state) = 0;
  };

  State currentState() const { return _currentState; }
  void currentState(State value) {
    if (std::exchange(_currentState, value) == value) return;
    for (const Ref<IListener>& listener : std::vector(_listeners)) {
      if (listener) listener->OnChangeState(value);
    }
  }

  void Subscribe(const Ref<IListener>& listener) { _listeners.push_back(listener); }
  void UnSubscribe(const Ref<IListener>& listener) { Remove(_listeners, listener); }

 private:
  std::vector<Ref<IListener>> _listeners;
  State _currentState{};
};

}  // namespace Tandrel::Platformer
