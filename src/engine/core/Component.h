#pragma once

#include "engine/core/Life.h"
#include "engine/core/SceneObject.h"
#include "engine/core/Tween.h"

namespace Engine {

struct Appearance;
class Collider;

/// Behaviour on a scene object. Made only by `Add` and `Attach`; its public fields are set before its first
/// hook runs, then the hooks that a class overrides are called.
class Component : public Object, public Builder {
 public:
  ~Component() override;

  SceneObject& object() const { return *_object; }
  Scene& scene() const { return _object->scene(); }

  bool enabled() const { return _life.isWanted(); }
  void enabled(bool value) { _life.Want(value); }
  /// Whether the component's hooks run: it is enabled and its object is active in its tree.
  bool isActiveAndEnabled() const { return enabled() && _object->activeInHierarchy(); }
  void SetActive(bool value) { _object->SetActive(value); }
  const RectTransform& rect() const { return std::as_const(*_object).rect(); }
  RectTransform& rect() { return _object->rect(); }

  template <class T>
  Ref<T> Get() const {
    return _object->Get<T>();
  }
  template <class T>
  Ref<T> GetAbove() const {
    return _object->GetAbove<T>();
  }
  template <class T>
  Ref<T> GetBelow() const {
    return _object->GetBelow<T>();
  }
  template <class T>
  std::vector<Ref<T>> GetAllBelow() const {
    return _object->GetAllBelow<T>();
  }

  /// Runs the routine to its first wait, and on from there until the object is deactivated or destroyed.
  RoutineHandle StartRoutine(Routine routine);
  /// Calls back once the wait is over, unless the object has been deactivated by then.
  RoutineHandle After(Wait wait, std::function<void()> callback);
  RoutineHandle AtEndOfFrame(std::function<void()> callback) {
    return After(EndOfFrame(), std::move(callback));
  }
  /// Both end when the object is deactivated; 0 seconds mean the next frame.
  TweenId After(float seconds, std::function<void()> callback);
  TweenId Animate(Tween tween);

  /// Takes the component off its object at the end of the frame.
  void Destroy();

 protected:
  Component();

  /// Components of one scene or copy are created from the lowest order to the highest.
  virtual int creationOrder() const { return 0; }

  /// Listens until the component is next disabled.
  template <class... Args, class Function>
  void Listen(Event<Args...>& event, Function function) {
    _life.listening.push_back(event.Add({this, std::move(function)}));
  }
  template <class Self, class... Args, class... Taken>
  void Listen(Event<Args...>& event, void (Self::*method)(Taken...)) {
    _life.listening.push_back(event.Add({static_cast<Self*>(this), method}));
  }

 private:
  friend class App;
  friend class Assembly;
  friend class DrawTree;
  friend class HookList;
  friend class Life;
  friend class PhysicsWorld;
  friend class SceneObject;

  virtual void OnCreate() {}
  /// The object became active in its tree, or stopped being so, whatever the component's own switch says.
  virtual void OnActivated() {}
  virtual void OnDeactivated() {}
  virtual void OnEnabled() {}
  virtual void OnFirstFrame() {}
  virtual void OnFrame();
  virtual void OnLateFrame();
  virtual void OnPhysicsStep();
  /// A collider of this object and another one's, told after the physics step, even to a component that is
  /// switched off. Stay comes with each further step, also at rest; Exit also when one of them goes off.
  virtual void OnTriggerEnter(Collider& /*other*/) {}
  virtual void OnTriggerStay(Collider& /*other*/) {}
  virtual void OnTriggerExit(Collider& /*other*/) {}
  /// Once for each new contact with a solid collider; velocities are those after the bounce.
  virtual void OnCollisionEnter(Collider& /*other*/) {}
  virtual void OnDisabled() {}
  virtual void OnDestroyed() {}
  virtual void OnChildrenChanged() {}
  virtual void OnAppFocus(bool /*hasFocus*/) {}
  virtual void OnAppPause(bool /*isPaused*/) {}
  virtual void OnAppQuit() {}
  /// Adds what it shows, or what it changes in the look of its object and all below.
  virtual void Appear(Appearance& /*appearance*/) const {}

  SceneObject& Target() override { return *_object; }

  SceneObject* const _object;
  Life _life{*this};
};

template <class T, class... Args>
Ref<T> Builder::Attach(Args&&... args) {
  Assembly assembly;
  SceneObject& target = Target();
  SceneObject::underConstruction = &target;
  auto component = std::make_unique<T>(std::forward<Args>(args)...);
  Ref<T> attached = *component;
  target.Take(std::move(component));
  return attached;
}

template <class T>
Ref<T> Builder::GetOrAttach() {
  const Ref<T> present = Target().template Get<T>();
  return present ? present : Attach<T>();
}

template <class T, class... Args>
Ref<T> Spot::Add(Args&&... args) const {
  static const std::string name = ShortTypeName(typeid(T));
  Assembly assembly;
  return AddObject(_name.empty() ? name : _name)->template Attach<T>(std::forward<Args>(args)...);
}

}  // namespace Engine
