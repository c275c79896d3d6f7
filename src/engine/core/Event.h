#pragma once

#include <concepts>
#include <cstddef>
#include <cstring>
#include <memory>
#include <type_traits>
#include <vector>

#include "engine/core/Ref.h"

namespace Engine {

/// One handler of an event, whatever the event's arguments are. It is skipped once its owner is gone.
class Handler {
 public:
  Handler() = default;
  ~Handler();
  Handler(const Handler&) = delete;
  Handler& operator=(const Handler&) = delete;

  /// Takes the handler out of its event, wherever that is; a raise that has begun still calls it.
  void Remove();

 private:
  friend class EntryBase;
  friend class EventBase;
  template <class...>
  friend class Event;

  ObjectId _owner;
  bool _isOwned = false;
  bool _isOnce = false;
  void (*_call)() = nullptr;          // takes the handler and the event's arguments
  void* _target = nullptr;            // the object of the method, or the function object
  void (*_destroy)(void*) = nullptr;  // only function objects are owned
  std::byte _method[2 * sizeof(void*)]{};
  uint64_t _removedAt = UINT64_MAX;
};

using Subscription = std::shared_ptr<Handler>;

/// A handler that has been made for `+=` and is not yet in an event.
class EntryBase {
 protected:
  EntryBase();
  EntryBase(const EntryBase&);
  ~EntryBase();

  void BelongTo(const Object& owner);

  const Subscription _handler;

 private:
  friend class EventBase;
};

/// What events of all arguments share. Nearly every file copies and ends events, so that is compiled once.
class EventBase {
 public:
  EventBase() = default;
  EventBase(const EventBase&);
  EventBase(EventBase&&) noexcept;
  EventBase& operator=(const EventBase&);
  EventBase& operator=(EventBase&&) noexcept;
  ~EventBase();

  void Clear();
  bool isEmpty() const;

 protected:
  friend class Life;
  using Handlers = std::vector<Subscription>;

  void Add(const Subscription& handler);
  Subscription Subscribe(const EntryBase& entry);
  void AddMissing(const EventBase& other);
  void RemoveLatest(const Handler& equal);
  Handler* FindLatest(const Handler& equal) const;
  static uint64_t Now();
  static bool IsSilent(const Handler& handler, uint64_t since) {
    return handler._removedAt < since || (handler._isOwned && !IsAlive(handler._owner));
  }
  static void Caught();

  std::shared_ptr<const Handlers> _handlers;  // replaced by every change, so that a raise keeps its own
};

/// A list of handlers, raised by calling it: they run in the order in which they were added.
///
///   button->onClicked += {this, &Card::Flip};
///   button->onClicked += {this, [=, this] { Turn(card); }};   // falls silent with this
///   button->onClicked += [] { Log::Info("click"); };
///
/// A handler may also leave out the event's arguments. As a parameter, an event is what runs when something
/// is done: `void Open(Event<> onOpened = {})` is called with nothing or with a handler as above.
template <class... Args>
class Event : public EventBase {
 public:
  class Entry : public EntryBase {
   public:
    template <class Owner, class Base, class... Taken>
    Entry(Owner* owner, void (Base::*method)(Taken...)) {
      static_assert(sizeof...(Taken) == 0 || std::is_invocable_v<decltype(method), Owner*, Args...>);
      using Method = void (Base::*)(Taken...);
      BelongTo(*owner);
      _handler->_target = static_cast<Base*>(owner);
      std::memcpy(_handler->_method, &method, sizeof method);
      Call([](Handler& handler, Args... args) {
        Method method;
        std::memcpy(&method, handler._method, sizeof method);
        Base* target = static_cast<Base*>(handler._target);
        if constexpr (sizeof...(Taken) == 0) {
          (target->*method)();
        } else {
          (target->*method)(args...);
        }
      });
    }
    template <class Owner, class Base, class... Taken>
    Entry(const Ref<Owner>& owner, void (Base::*method)(Taken...)) : Entry(&*owner, method) {}
    template <class Owner, class Function>
      requires(std::is_invocable_v<Function&, Args...> || std::is_invocable_v<Function&>)
    Entry(const Ref<Owner>& owner, Function function) : Entry(&*owner, std::move(function)) {}

    template <class Function>
      requires(std::is_invocable_v<Function&, Args...> || std::is_invocable_v<Function&>)
    Entry(Function function) {
      _handler->_target = new Function(std::move(function));
      _handler->_destroy = [](void* target) { delete static_cast<Function*>(target); };
      Call([](Handler& handler, Args... args) {
        Function& function = *static_cast<Function*>(handler._target);
        if constexpr (std::is_invocable_v<Function&, Args...>) {
          function(args...);
        } else {
          function();
        }
      });
    }
    template <class Function>
      requires(std::is_invocable_v<Function&, Args...> || std::is_invocable_v<Function&>)
    Entry(const Object* owner, Function function) : Entry(std::move(function)) {
      BelongTo(*owner);
    }

   private:
    friend class Event;

    void Call(void (*call)(Handler&, Args...)) { _handler->_call = reinterpret_cast<void (*)()>(call); }
  };

  Event() = default;
  template <class... Parts>
    requires((!std::same_as<std::decay_t<Parts>, Event> && ...) && std::constructible_from<Entry, Parts...>)
  Event(Parts&&... handler) {
    *this += Entry(std::forward<Parts>(handler)...);
  }

  void operator+=(const Entry& entry) { EventBase::Add(entry._handler); }
  /// Removes the latest handler with the same object and method.
  void operator-=(const Entry& entry) { RemoveLatest(*entry._handler); }
  Subscription Add(const Entry& entry) { return Subscribe(entry); }

  /// Adds a handler that is called by the next raise only.
  Subscription Once(const Entry& entry) {
    entry._handler->_isOnce = true;
    return Add(entry);
  }
  /// Adds those handlers of `other` that this event doesn't have yet.
  void Merge(const Event& other) { AddMissing(other); }

  /// Calls the handlers present now, also those that one of them removes.
  void operator()(Args... args) const {
    const std::shared_ptr<const Handlers> handlers = _handlers;
    if (!handlers) return;
    const uint64_t now = Now();
    for (const Subscription& handler : *handlers) {
      if (IsSilent(*handler, handler->_isOnce ? UINT64_MAX : now)) continue;
      if (handler->_isOnce) handler->Remove();
      try {
        reinterpret_cast<void (*)(Handler&, Args...)>(handler->_call)(*handler, args...);
      } catch (...) {
        Caught();
      }
    }
  }
};

}  // namespace Engine
