#pragma once

#include <string>

#include "engine/core/Asset.h"
#include "engine/core/Component.h"
#include "engine/data/TimeSpan.h"
#include "foundation/collections/ListExtensions.h"

namespace Zelmor {

template <class... Value>
class GenericGameEventListener;

/// An event as an asset, with or without a value: raisers and listeners in any scene know only the asset, not
/// each other.
template <class... Value>
class GenericGameEvent : public Asset {
 public:
  using Listener = GenericGameEventListener<Value...>;

  Event<Value...> onRaise;  ///< For code; it is raised after the listener components have been called.

  /// Calls the enabled listeners, the last registered first. One that is disabled during the raise is
  /// skipped.
  void Raise(Value... value) {
    const std::vector<Ref<Listener>> listeners = _listeners;
    for (size_t i = listeners.size(); i-- > 0;) {
      if (Contains(_listeners, listeners[i])) listeners[i]->response(value...);
    }
    onRaise(value...);
  }

  void RegisterListener(Listener& listener) { _listeners.push_back(listener); }
  void UnregisterListener(Listener& listener) { Remove(_listeners, Ref(listener)); }

 private:
  std::vector<Ref<Listener>> _listeners;
};

/// Raises its `response` for each raise of `gameEvent`, while the component is enabled.
template <class... Value>
class GenericGameEventListener : public Component {
 public:
  Ref<GenericGameEvent<Value...>> gameEvent;
  Event<Value...> response;

 private:
  void OnEnabled() override { gameEvent->RegisterListener(*this); }
  void OnDisabled() override { gameEvent->UnregisterListener(*this); }
};

using GameEvent = GenericGameEvent<>;
using BoolGameEvent = GenericGameEvent<bool>;
using IntGameEvent = GenericGameEvent<int>;
using FloatGameEvent = GenericGameEvent<float>;
using StringGameEvent = GenericGameEvent<std::string>;
using TimeSpanGameEvent = GenericGameEvent<TimeSpan>;

using GameEventListener = GenericGameEventListener<>;
using BoolGameEventListener = GenericGameEventListener<bool>;
using IntGameEventListener = GenericGameEventListener<int>;
using FloatGameEventListener = GenericGameEventListener<float>;
using StringGameEventListener = GenericGameEventListener<std::string>;
using TimeSpanGameEventListener = GenericGameEventListener<TimeSpan>;

}  // namespace Zelmor
