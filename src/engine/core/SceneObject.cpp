#include "engine/core/SceneObject.h"

#include <algorithm>

#include "engine/core/App.h"
#include "engine/core/Component.h"
#include "engine/core/Scene.h"
#include "engine/drawing/Strides.h"

namespace Engine {

SceneObject* SceneObject::underConstruction = nullptr;

SceneObject::SceneObject(std::string name) : _name(std::move(name)) {}

SceneObject::~SceneObject() = default;

Scene& SceneObject::scene() const {
  const SceneObject* top = this;
  while (top->_parent) top = top->_parent;
  if (!top->_scene) throw InvalidOperationError(_name + " is in no scene");
  return *top->_scene;
}

bool SceneObject::isInScene() const {
  const SceneObject* top = this;
  while (top->_parent) top = top->_parent;
  return top->_scene && top->_scene->isLoaded();
}

bool SceneObject::activeInHierarchy() const {
  const SceneObject* top = this;
  for (; top->_parent; top = top->_parent) {
    if (!top->_isActive) return false;
  }
  return top->_isActive && top->_scene && top->_scene->isLoaded();
}

void SceneObject::SetActive(bool value) {
  if (_isActive == value) return;
  _isActive = value;
  ChangeLayout();
  Settle();
}

Ref<SceneObject> SceneObject::parent() const { return _parent && _parent->_scene ? nullptr : _parent; }

std::unique_ptr<SceneObject> SceneObject::LeaveParent() {
  auto& siblings = _parent->_children;
  const auto here = std::ranges::find(siblings, this, [](const auto& child) { return child.get(); });
  std::unique_ptr<SceneObject> self = std::move(*here);
  siblings.erase(here);
  return self;
}

void SceneObject::SetParent(SceneObject& parent, bool keepsWorldPlace) {
  if (&parent == _parent) return;
  if (!_parent) throw InvalidOperationError("A scene's root has no parent");
  if (&parent == this || parent.isBelow(*this)) throw InvalidOperationError(_name + " can't go below itself");
  SceneObject& before = *_parent;
  parent._children.push_back(LeaveParent());
  _parent = &parent;
  Hang(&parent, keepsWorldPlace);
  Strides::Forget(*this);
  // The canvas that the object leaves must be laid out anew.
  ChangeLayout();
  JoinCanvasOf(parent);
  ChangeLayout();
  before.TellChildrenChanged();
  parent.TellChildrenChanged();
  Settle();
}

void SceneObject::Detach(bool keepsWorldPlace) { SetParent(scene().root(), keepsWorldPlace); }

int SceneObject::siblingIndex() const {
  if (!_parent) return 0;
  const auto& siblings = _parent->_children;
  return int(std::ranges::find(siblings, this, [](const auto& child) { return child.get(); }) -
             siblings.begin());
}

void SceneObject::siblingIndex(int value) {
  auto& siblings = _parent->_children;
  const auto self = siblings.begin() + siblingIndex();
  const auto target = siblings.begin() + std::clamp(value, 0, int(siblings.size()) - 1);
  if (target < self) std::rotate(target, self, self + 1);
  if (target > self) std::rotate(self, self + 1, target + 1);
  ChangeLayout();
}

bool SceneObject::isBelow(const SceneObject& other) const {
  for (const SceneObject* above = _parent; above; above = above->_parent) {
    if (above == &other) return true;
  }
  return false;
}

Ref<SceneObject> SceneObject::Find(std::string_view path) const {
  const size_t end = path.find('/');
  const auto child =
      std::ranges::find(_children, path.substr(0, end), [](const auto& child) { return child->_name; });
  if (child == _children.end()) return {};
  return end == std::string_view::npos ? Ref(**child) : (*child)->Find(path.substr(end + 1));
}

RectTransform& SceneObject::rect() {
  ChangeLayout();
  return _rect;
}

void SceneObject::ChangeLayout() {
  if (_isOnCanvas) App::Current().layoutVersion++;
}

void SceneObject::BecomeCanvas() { _isCanvas = _isOnCanvas = true; }

void SceneObject::JoinCanvasOf(const SceneObject& parent) {
  _isOnCanvas = _isCanvas || parent._isOnCanvas;
  for (const auto& child : _children) child->JoinCanvasOf(*this);
}

void SceneObject::anchoredPosition(Vec2 value) {
  localPosition(localPosition() + Vec3(value - _rect.anchoredPosition));
}

void SceneObject::PlaceByLayout(Vec2 position) { PlaceInParent({position, localPosition().z}); }

void SceneObject::OnMovedBy(Vec3 offset) {
  _rect.anchoredPosition += offset.xy();
  Strides::Note(*this, offset);
}

SceneObject& SceneObject::NewChild(std::string name) {
  SceneObject& child = *_children.emplace_back(std::make_unique<SceneObject>(std::move(name)));
  child._parent = this;
  child.Hang(this, false);
  child._isOnCanvas = _isOnCanvas;
  child.ChangeLayout();
  App& app = App::Current();
  if (app._parents.empty() || !(app._parents.back() == this)) app._parents.push_back(*this);
  return child;
}

void SceneObject::Own(Component* component) {
  _components.emplace_back(component);
  App::Current()._fresh.push_back(component);
}

void SceneObject::TellChildrenChanged() {
  if (!activeInHierarchy()) return;
  for (size_t i = 0; i < _components.size(); ++i) {
    Life& life = _components[i]->_life;
    if (life.isCreated()) life.Run(&Component::OnChildrenChanged, "OnChildrenChanged");
  }
}

void SceneObject::CollectComponents(std::vector<Component*>& components) const {
  for (const auto& component : _components) components.push_back(component.get());
  for (const auto& child : _children) child->CollectComponents(components);
}

std::vector<Component*> SceneObject::InCreationOrder() const {
  std::vector<Component*> components;
  CollectComponents(components);
  std::ranges::stable_sort(components, {}, [](Component* component) { return component->creationOrder(); });
  return components;
}

void SceneObject::Settle() {
  if (!activeInHierarchy()) EndTweens();
  // Each component is judged by the state it finds, since every hook may change what is active.
  const std::vector<Component*> components = InCreationOrder();
  for (size_t i = components.size(); i-- > 0;) components[i]->_life.SwitchOff();
  if (App::Current().isAssembling()) {
    App::Current()._awaken.push_back(*this);
    return;
  }
  for (Component* component : components) component->_life.Create();
  for (Component* component : components) component->_life.SwitchOn();
}

void SceneObject::EndTweens() {
  if (std::exchange(_hasTweens, false)) App::Current().tweens.CutOffAllOf(*this);
  // By index, since a tween's `onCutOff` may add children.
  for (size_t i = 0; i < _children.size(); ++i) _children[i]->EndTweens();
}

void SceneObject::Destroy() {
  if (std::exchange(_isDestroyed, true)) return;
  ChangeLayout();
  App::Current()._leaving.push_back(*this);
}

void SceneObject::Leave() {
  _isActive = false;
  Settle();
  const std::vector<Component*> components = InCreationOrder();
  for (size_t i = components.size(); i-- > 0;) components[i]->_life.End();
  VanishAll();
  if (!_parent) return;
  SceneObject& parent = *_parent;
  const std::unique_ptr<SceneObject> untilReturn = LeaveParent();
  parent.TellChildrenChanged();
}

void SceneObject::Leave(Component& component) {
  component._life.Want(false);
  component._life.End();
  component.Vanish();
  std::erase_if(_components, [&](const auto& present) { return present.get() == &component; });
}

void SceneObject::VanishAll() {
  Vanish();
  for (const auto& component : _components) component->Vanish();
  for (const auto& child : _children) child->VanishAll();
}

}  // namespace Engine
