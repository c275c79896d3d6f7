#include "engine/input/Pointers.h"

#include <algorithm>

#include "engine/core/App.h"
#include "engine/core/Time.h"
#include "engine/drawing/DrawTree.h"
#include "engine/drawing/View.h"
#include "engine/ui/Image.h"

namespace Engine {

namespace {

/// How far a finger may stray in the world before it drags.
constexpr float tremble = .24f;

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
    if (news.kind == News::Roll) {
      Roll(news);
      continue;
    }
    Pointer* pointer = Find(news.finger);
    if (!pointer && news.kind == News::Press) {
      size_t id = 0;
      while (Record(id).isDown()) ++id;
      if (id > 0 && !takesSeveral) continue;
      pointer = &Record(id);
      pointer->_finger = news.finger;
      pointer->position = news.position;
      Press(*pointer);
    } else if (!pointer && !primary().isDown()) {
      primary().position = news.position;  // only a mouse moves without a press
    } else if (pointer) {
      const Vec2 before = pointer->worldPosition().xy();
      pointer->position = news.position;
      Drag(*pointer, before);
      if (news.kind == News::Release) Release(*pointer);
    }
  }
}

void Pointers::Roll(const News& news) {
  const Hit hit = HitAt(View::Current().ToWorld(news.position));
  const Ref<IDragHandler> taker = hit.touched ? hit.touched->GetAbove<IDragHandler>() : nullptr;
  if (taker) Guard("wheel", [&] { taker->OnDrag(primary(), {0, news.up}); });
}

void Pointers::Press(Pointer& pointer) {
  const Vec2 world = pointer.worldPosition().xy();
  const Hit hit = HitAt(world);
  pointer._isDown = true;
  pointer._downFrame = Time::frame();
  pointer._start = world;
  pointer._touched = hit.touched;
  pointer._pressed = hit.target;
  pointer._dragged = {};
  pointer._handlers.clear();
  if (!hit.target) return;
  for (const auto& component : hit.target->components()) {
    if (auto* handler = Awake<IPointerHandler>(component)) pointer._handlers.push_back(handler);
  }
  TellAll(std::vector(pointer._handlers), &IPointerHandler::OnPointerDown, pointer);
}

void Pointers::Drag(Pointer& pointer, Vec2 before) {
  const Vec2 world = pointer.worldPosition().xy();
  if (!pointer._dragged && pointer._touched && Length(world - pointer._start) > tremble) {
    pointer._dragged = pointer._touched->GetAbove<IDragHandler>();
    const Ref<Component> taker = As<Component>(pointer._dragged);
    if (taker && pointer._pressed != taker->object()) {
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
  const auto handlers = std::exchange(pointer._handlers, {});
  const Ref<SceneObject> pressed = std::exchange(pointer._pressed, {});
  const bool isClick = pressed && HitAt(pointer.worldPosition().xy()).target == pressed;
  TellAll(handlers, &IPointerHandler::OnPointerUp, pointer);
  if (isClick) TellAll(handlers, &IPointerHandler::OnPointerClick, pointer);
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
