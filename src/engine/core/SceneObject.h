#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Builder.h"
#include "engine/core/Log.h"
#include "engine/core/Transform.h"

namespace Engine {

class Component;
class Scene;
struct Blueprint;

/// A named thing in a scene: a place in space, children, and components that give it behaviour.
class SceneObject final : public Object, public Transform, public Builder {
 public:
  explicit SceneObject(std::string name);
  ~SceneObject() override;

  const std::string& name() const { return _name; }
  void name(std::string value) { _name = std::move(value); }
  /// A number from 0 to 31 that queries and cameras select by.
  int layer = 0;

  Scene& scene() const;
  /// Whether it stands in a loaded scene; a template's prototype doesn't.
  bool isInScene() const;

  bool activeSelf() const { return _isActive; }
  bool activeInHierarchy() const;
  /// Runs the hooks of everything that this switches on or off before it returns.
  void SetActive(bool value);

  /// Nothing for an object at the top of its scene.
  Ref<SceneObject> parent() const;
  void SetParent(SceneObject& parent, bool keepsWorldPlace = true);
  /// Moves the object out of its parent, to the top of its scene.
  void Detach(bool keepsWorldPlace = true);
  const std::vector<std::unique_ptr<SceneObject>>& children() const { return _children; }
  int siblingIndex() const;
  void siblingIndex(int value);
  void SetFirst() { siblingIndex(0); }
  void SetLast() { siblingIndex(INT32_MAX); }
  bool isBelow(const SceneObject& other) const;
  /// The child that "a/b" leads to, or nothing.
  Ref<SceneObject> Find(std::string_view path) const;

  /// How the object lies on a canvas. Asking for the non-const form has the canvas laid out anew.
  const RectTransform& rect() const { return _rect; }
  RectTransform& rect();
  /// The `anchoredPosition` of `rect`. Setting it moves the object at once, without a new layout.
  Vec2 anchoredPosition() const { return _rect.anchoredPosition; }
  void anchoredPosition(Vec2 value);
  /// The area that the object covers, in its own coordinates; set by the layout or by its `Visual`.
  Rect bounds;
  /// Whether a canvas lays it out. A canvas counts in hundredths of the play field's units.
  bool isOnCanvas() const { return _isOnCanvas; }
  void BecomeCanvas();

  const std::vector<std::unique_ptr<Component>>& components() const { return _components; }
  /// The first T on this object; T may be a class or an interface.
  template <class T>
  Ref<T> Get() const;
  /// The nearest T on this object or above.
  template <class T>
  Ref<T> GetAbove() const;
  /// The first T on this object or below, each object before its children, inactive ones included.
  template <class T>
  Ref<T> GetBelow() const;
  template <class T>
  std::vector<Ref<T>> GetAllBelow() const;
  template <class T>
  void CollectBelow(std::vector<Ref<T>>& found) const;

  /// Leaves at the end of the frame, with everything below. Until then it exists, but isn't drawn.
  void Destroy();
  bool isDestroyed() const { return _isDestroyed; }

  /// Moves the object and leaves its anchored position as it is; for layouts.
  void PlaceByLayout(Vec2 position);
  const std::shared_ptr<const Blueprint>& blueprint() const { return _blueprint; }

 private:
  friend class App;
  friend class Assembly;
  friend class Builder;
  friend class Component;
  friend class Life;
  friend class Scene;
  friend class Spot;
  friend class Tweens;
  template <class T>
  friend class Template;
  friend Ref<SceneObject> Build(const std::shared_ptr<const Blueprint>&, const Ref<SceneObject>&);

  /// The object that the component under construction will sit on.
  static SceneObject* underConstruction;

  SceneObject& Carrier() override { return *this; }
  void OnMovedBy(Vec3 offset) override;
  void JoinCanvasOf(const SceneObject& parent);
  void ChangeLayout();
  SceneObject& NewChild(std::string name);
  void Own(Component* component);
  std::unique_ptr<SceneObject> LeaveParent();

  /// Brings the hooks of everything below in line with what is active now.
  void Settle();
  void EndTweens();
  void TellChildrenChanged();
  void Leave();
  void Leave(Component& component);
  void VanishAll();
  void CollectComponents(std::vector<Component*>& components) const;
  std::vector<Component*> InCreationOrder() const;

  std::string _name;
  SceneObject* _parent = nullptr;
  Scene* _scene = nullptr;  // only set on a scene's root
  bool _isActive = true, _isDestroyed = false, _hasTweens = false, _isCanvas = false, _isOnCanvas = false;
  RectTransform _rect;
  std::vector<std::unique_ptr<Component>> _components;
  std::vector<std::unique_ptr<SceneObject>> _children;
  std::shared_ptr<const Blueprint> _blueprint;
};

template <class T>
Ref<T> SceneObject::Get() const {
  for (const auto& component : _components) {
    if (T* found = dynamic_cast<T*>(component.get())) return found;
  }
  return {};
}

template <class T>
Ref<T> SceneObject::GetAbove() const {
  for (const SceneObject* object = this; object; object = object->_parent) {
    if (Ref<T> found = object->Get<T>()) return found;
  }
  return {};
}

template <class T>
Ref<T> SceneObject::GetBelow() const {
  if (Ref<T> own = Get<T>()) return own;
  for (const auto& child : _children) {
    if (Ref<T> found = child->GetBelow<T>()) return found;
  }
  return {};
}

template <class T>
void SceneObject::CollectBelow(std::vector<Ref<T>>& found) const {
  for (const auto& component : _components) {
    if (T* match = dynamic_cast<T*>(component.get())) found.push_back(match);
  }
  for (const auto& child : _children) child->CollectBelow(found);
}

template <class T>
std::vector<Ref<T>> SceneObject::GetAllBelow() const {
  std::vector<Ref<T>> found;
  CollectBelow(found);
  return found;
}

}  // namespace Engine
