#include "engine/core/Event.h"

#include <algorithm>

#include "engine/core/Log.h"

namespace Engine {

static uint64_t moment = 0;  // counts raises and removals, to tell which came first

Handler::~Handler() {
  if (_destroy) _destroy(_target);
}

void Handler::Remove() { _removedAt = std::min(_removedAt, ++moment); }

EntryBase::EntryBase() : _handler(std::make_shared<Handler>()) {}
EntryBase::EntryBase(const EntryBase&) = default;
EntryBase::~EntryBase() = default;

void EntryBase::BelongTo(const Object& owner) {
  _handler->_owner = owner.id();
  _handler->_isOwned = true;
}

EventBase::EventBase(const EventBase&) = default;
EventBase::EventBase(EventBase&&) noexcept = default;
EventBase& EventBase::operator=(const EventBase&) = default;
EventBase& EventBase::operator=(EventBase&&) noexcept = default;
EventBase::~EventBase() = default;

void EventBase::Clear() { _handlers.reset(); }

uint64_t EventBase::Now() { return ++moment; }

void EventBase::Caught() { Log::CaughtIn("event handler"); }

bool EventBase::isEmpty() const {
  return !_handlers || std::ranges::all_of(*_handlers, [now = Now()](const Subscription& handler) {
    return IsSilent(*handler, now);
  });
}

void EventBase::Add(const Subscription& handler) {
  auto handlers = std::make_shared<Handlers>();
  if (_handlers) {
    std::ranges::copy_if(*_handlers, std::back_inserter(*handlers),
                         [now = Now()](const Subscription& present) { return !IsSilent(*present, now); });
  }
  handlers->push_back(handler);
  _handlers = std::move(handlers);
}

Subscription EventBase::Subscribe(const EntryBase& entry) {
  Add(entry._handler);
  return entry._handler;
}

void EventBase::AddMissing(const EventBase& other) {
  const std::shared_ptr<const Handlers> handlers = other._handlers;
  if (!handlers) return;
  for (const Subscription& handler : *handlers) {
    if (!FindLatest(*handler)) Add(handler);
  }
}

void EventBase::RemoveLatest(const Handler& equal) {
  if (Handler* handler = FindLatest(equal)) handler->Remove();
}

Handler* EventBase::FindLatest(const Handler& equal) const {
  if (!_handlers) return nullptr;
  for (size_t i = _handlers->size(); i-- > 0;) {
    Handler& handler = *(*_handlers)[i];
    const bool isEqual = handler._target == equal._target && handler._call == equal._call &&
                         std::ranges::equal(handler._method, equal._method);
    if (isEqual && !IsSilent(handler, Now())) return &handler;
  }
  return nullptr;
}

}  // namespace Engine
