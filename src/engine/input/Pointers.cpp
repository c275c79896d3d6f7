#include "engine/input/Pointers.h"

#include <algorithm>

#include "engine/core/App.h"
#include "engine/core/Time.h"
#include "engine/drawing/DrawTree.h"
#include "engine/drawing/View.h"
#include "engine/ui/Panel.h"

namespace Engine {

namespace {

/// How far a finger may stray in the world before it drags.
constexpr float tremble = .4f;

struct Hit {
  Ref<SceneObject> touched, target;
};

template <class Handler>
Handler* Awake(const std::unique_ptr<Component>& component) {
  auto* handler = dynamic_cast<Handler*>(component.get());
  return handler && component->isActiveAndEnabled() ? handler : nullptr;
}

bool TakesPointers(const SceneObject& object) {
  return std::ranges::any_of(object.components(), [](const auto& component) {
    return Awake<IPointerHandler>(component) || Awake<IDragHandler>(component);
  });
}

Hit HitAt(Vec2 world) {
  for (const Ref<Component>& hit : DrawTree::Current().HitsAt(world)) {
    for (Ref<SceneObject> object = hit->object(); object; object = object->parent()) {
      if (TakesPointers(*object)) return {hit->object(), object};
    }
    if (As<Panel>(hit)) return {hit->object(), {}};  // it hides what lies behind
  }
  return {};
}

Ref<IDragHandler> FollowerAbove(Ref<SceneObject> object) {
  for (; object; object = object->parent()) {
    for (const auto& component : object->components()) {
      auto* handler = Awake<IDragHandler>(component);
      if (handler && handler->TakesDrags()) return handler;
    }
  }
  return {};
}

std::vector<Ref<IPointerHandler>> HandlersOn(const SceneObject& object) {
  std::vector<Ref<IPointerHandler>> handlers;
  for (const auto& component : object.components()) {
    if (auto* handler = Awake<IPointerHandler>(component)) handlers.push_back(handler);
  }
  return handlers;
}

template <class Event>
void TellAll(const std::vector<Ref<IPointerHandler>>& handlers, Event event, Pointer& pointer) {
  for (const Ref<IPointerHandler>& handler : handlers) {
    if (handler) Guard("pointer event", [&] { ((*handler).*event)(pointer); });
  }
}

}  // namespace

Pointers& Pointers::Current() { return RunState<Pointers>(); }

Pointers::~Pointers() = default;

Pointer& Pointers::Record(size_t id) {
  while (_pointers.size() <= id) _pointers.push_back(std::make_unique<Pointer>(_pointers.size()));
  return *_pointers[id];
}

Pointer* Pointers::Find(int64_t finger) {
  for (const auto& pointer : _pointers) {
    if (pointer->isDown() && pointer->_finger == finger) return pointer.get();
  }
  return nullptr;
}

void Pointers::TellScene() {
  for (const News& news : std::exchange(_news, {})) {
    Pointer* pointer = Find(news.finger);
    if (news.kind == News::Roll) {
      Roll(news);
    } else if (pointer) {
      const Vec2 before = pointer->worldPosition().xy();
      pointer->position = news.position;
      Drag(*pointer, before);
      if (news.kind == News::Release) Release(*pointer);
    } else if (news.kind == News::Press) {
      Press(news);
    } else if (!primary().isDown()) {
      primary().position = news.position;  // only a mouse moves without a press
    }
  }
}

void Pointers::Roll(const News& news) {
  const Hit hit = HitAt(View::Current().ToWorld(news.position));
  if (const Ref<IDragHandler> follower = FollowerAbove(hit.touched)) {
    Guard("wheel", [&] { follower->OnDrag(primary(), {0, news.up}); });
  }
}

void Pointers::Press(const News& news) {
  size_t id = 0;
  while (Record(id).isDown()) ++id;
  if (id > 0 && !takesSeveral) return;
  Pointer& pointer = Record(id);
  pointer._finger = news.finger;
  pointer.position = news.position;
  pointer._isDown = true;
  pointer._downFrame = Time::frame();
  pointer._start = pointer.worldPosition().xy();
  const Hit hit = HitAt(pointer._start);
  pointer._touched = hit.touched;
  pointer._pressed = hit.target;
  pointer._dragged = {};
  pointer._handlers.clear();
  if (!hit.target) return;
  pointer._handlers = HandlersOn(*hit.target);
  TellAll(std::vector(pointer._handlers), &IPointerHandler::OnPointerDown, pointer);
}

void Pointers::Drag(Pointer& pointer, Vec2 before) {
  const Vec2 world = pointer.worldPosition().xy();
  if (!pointer._dragged && Length(world - pointer._start) > tremble) {
    pointer._dragged = FollowerAbove(pointer._touched);
    const Ref<Component> follower = As<Component>(pointer._dragged);
    if (follower && pointer._pressed != follower->object()) {
      pointer._pressed = {};
      TellAll(std::exchange(pointer._handlers, {}), &IPointerHandler::OnPointerUp, pointer);
    }
  }
  if (!pointer._dragged || world == before) return;
  Guard("drag", [&] { pointer._dragged->OnDrag(pointer, world - before); });
}

void Pointers::Release(Pointer& pointer) {
  pointer._isDown = false;
  pointer._upFrame = Time::frame();
  const Ref<SceneObject> pressed = std::exchange(pointer._pressed, {});
  const bool isClick = pressed && HitAt(pointer.worldPosition().xy()).target == pressed;
  TellAll(std::exchange(pointer._handlers, {}), &IPointerHandler::OnPointerUp, pointer);
  if (isClick && pressed) TellAll(HandlersOn(*pressed), &IPointerHandler::OnPointerClick, pointer);
}

Vec2 Pointers::MiddleOf(const Component& target) {
  const SceneObject& object = target.object();
  return (object.ToWorld() * Vec3(object.bounds.Centre())).xy();
}

void Pointers::Tap(Vec2 world) {
  const Vec2 position = View::Current().ToScreen(world);
  Current().Press(0, position);
  App::Current().Frame();
  Current().Release(0, position);
  App::Current().Frame();
}

}  // namespace Engine
