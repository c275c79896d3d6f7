#include "app-frame/juice/JuiceAction.h"

#include <cmath>

#include "engine/drawing/Visual.h"
#include "engine/ui/CanvasGroup.h"

namespace Zelmor {

namespace {

/// The object's own visuals or, if it has none, those of its children.
std::vector<Ref<Visual>> VisualsOf(const SceneObject& object) {
  std::vector<Ref<Visual>> visuals;
  auto add = [&](const SceneObject& from) {
    for (const auto& component : from.components()) {
      if (Visual* visual = dynamic_cast<Visual*>(component.get())) visuals.push_back(visual);
    }
  };
  add(object);
  if (!visuals.empty()) return visuals;
  for (const auto& child : object.children()) add(*child);
  return visuals;
}

Engine::Color ColorOf(const SceneObject& object) {
  const auto visuals = VisualsOf(object);
  return visuals.empty() ? white : visuals.front()->color;
}

float AlphaOf(const SceneObject& object) {
  const Ref<CanvasGroup> group = object.Get<CanvasGroup>();
  return group ? group->alpha : ColorOf(object).a;
}

void SetAlpha(const SceneObject& object, float alpha) {
  if (const Ref<CanvasGroup> group = object.Get<CanvasGroup>()) {
    group->alpha = alpha;
  } else {
    for (const Ref<Visual>& visual : VisualsOf(object)) visual->color.a = alpha;
  }
}

/// Calls `visit(get, set)` with the accessors of the property that this type of action changes.
template <class Visit>
auto VisitValue(JuiceAction::ActionType type, SceneObject& object, Visit visit) {
  using enum JuiceAction::ActionType;
  SceneObject* const o = &object;
  switch (type) {
    case Move: return visit([=] { return o->position(); }, [=](Vec3 value) { o->position(value); });
    case MoveLocal:
      return visit([=] { return o->localPosition(); }, [=](Vec3 value) { o->localPosition(value); });
    case MoveAnchored:
      return visit([=] { return Vec3(o->anchoredPosition()); },
                   [=](Vec3 value) { o->anchoredPosition(value.xy()); });
    case MoveAnchor:
      return visit(
          [=] { return Anchors{std::as_const(*o).rect().anchorMin, std::as_const(*o).rect().anchorMax}; },
          [=](Anchors value) {
            o->rect().anchorMin = value.min;
            o->rect().anchorMax = value.max;
          });
    case Rotate: return visit([=] { return o->angles(); }, [=](Vec3 value) { o->angles(value); });
    case RotateLocal:
    case RotateAround:
    case RotateAroundLocal:
      return visit([=] { return o->localAngles(); }, [=](Vec3 value) { o->localAngles(value); });
    case Scale:
    case ScaleUniform:
      return visit([=] { return o->localScale(); }, [=](Vec3 value) { o->localScale(value); });
    case Alpha: return visit([=] { return AlphaOf(*o); }, [=](float value) { SetAlpha(*o, value); });
    case JuiceAction::Color: break;
  }
  return visit([=] { return ColorOf(*o); },
               [=](Engine::Color value) {
                 for (const Ref<Visual>& visual : VisualsOf(*o)) visual->color = value;
               });
}

void Read(const JuiceAction& action, Vec3& given) {
  const float size = action.floatValue;
  given = action.actionType == JuiceAction::ScaleUniform ? Vec3(size, size, size) : action.vector3Value;
}
void Read(const JuiceAction& action, float& given) { given = action.floatValue; }
void Read(const JuiceAction& action, Anchors& given) { given = action.anchorsValue; }
void Read(const JuiceAction& action, Engine::Color& given) { given = action.color; }

float ShortWay(float degrees) { return std::remainder(degrees, 360.f); }

std::function<void(float)> TurnAround(const JuiceAction& action, SceneObject& target) {
  const auto [axis, value] = action.axisRotationValue;
  const bool isLocal = action.actionType == JuiceAction::RotateAroundLocal;
  const Quaternion start = target.rotation();
  const float before = action.isFrom ? -value : 0;
  return [=, &target](float t) {
    const Quaternion turn = Quaternion::AngleAxis(before + value * t, axis);
    target.rotation(isLocal ? start * turn : turn * start);
  };
}

std::function<void(float)> Change(const JuiceAction& action, SceneObject& target) {
  return VisitValue(action.actionType, target, [&](auto get, auto set) -> std::function<void(float)> {
    auto from = get(), to = from;
    Read(action, to);
    if (action.isRelative && action.actionType != JuiceAction::Alpha) to = to + from;
    if (action.isFrom) std::swap(from, to);
    auto way = to - from;
    if constexpr (std::same_as<decltype(way), Vec3>) {
      if (action.aspect(target) == Aspect::Turn) way = {ShortWay(way.x), ShortWay(way.y), ShortWay(way.z)};
    }
    return [=](float t) { set(t == 1 ? to : from + way * t); };
  });
}

}  // namespace

Tween JuiceAction::CreateTween(SceneObject& target) const {
  const bool turnsAround = actionType == RotateAround || actionType == RotateAroundLocal;
  Tween tween{.ease = easing,
              .step = turnsAround ? TurnAround(*this, target) : Change(*this, target),
              .aspect = aspect(target)};
  if (isFrom) tween.step(0);
  return tween;
}

std::function<void()> JuiceAction::Preview(SceneObject& target) const {
  return VisitValue(keptType(), target, [&](auto get, auto set) -> std::function<void()> {
    const auto before = get();
    CreateTween(target);
    return [=, shown = get()] {
      if (get() == shown) set(before);
    };
  });
}

Aspect JuiceAction::aspect(const SceneObject& target) const {
  switch (keptType()) {
    case MoveLocal:
    case MoveAnchored:
    case MoveAnchor: return Aspect::Place;
    case RotateLocal: return Aspect::Turn;
    case Scale: return Aspect::Size;
    case Alpha: return target.Get<CanvasGroup>() ? Aspect::Fade : Aspect::Look;
    default: return Aspect::Look;
  }
}

JuiceAction::ActionType JuiceAction::keptType() const {
  switch (actionType) {
    case Move: return MoveLocal;
    case Rotate:
    case RotateAround:
    case RotateAroundLocal: return RotateLocal;
    case ScaleUniform: return Scale;
    default: return actionType;
  }
}

std::function<void()> JuiceAction::Keep(SceneObject& target) const {
  return VisitValue(keptType(), target, [](auto get, auto set) -> std::function<void()> {
    return [set, value = get()] { set(value); };
  });
}

}  // namespace Zelmor
