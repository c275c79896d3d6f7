#include "engine/test/Finger.h"

#include <algorithm>

#include "engine/core/App.h"
#include "engine/drawing/DrawTree.h"
#include "engine/drawing/View.h"
#include "engine/input/Pointers.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"

namespace Engine {

namespace {

bool IsCovered(const Component& component) {
  for (const Ref<Component>& hit : DrawTree::Current().HitsAt(Finger::On(component))) {
    const Ref<SceneObject> object = hit->object();
    if (object == component.object() || object->isBelow(component.object())) return false;
    if (As<Panel>(hit)) return true;
  }
  return true;
}

}  // namespace

void Finger::Press(const Component& target) { Press(On(target)); }

void Finger::Press(Vec2 world) {
  _place = View::Current().ToScreen(world);
  Pointers::Current().Press(_number, _place);
  App::Current().Frame();
}

void Finger::MoveTo(Vec2 world) {
  _place = View::Current().ToScreen(world);
  Pointers::Current().Move(_number, _place);
  App::Current().Frame();
}

void Finger::Release() {
  Pointers::Current().Release(_number, _place);
  App::Current().Frame();
  while (Pointers::Current().isAnyLifted()) App::Current().Frame();
}

void Finger::Tap(Vec2 world) {
  Finger finger;
  finger.Press(world);
  finger.Release();
}

Vec2 Finger::On(const Component& target) {
  const SceneObject& object = target.object();
  const View view = View::Current();
  return view.Flatten(object, object.bounds.Centre()).value_or(view.area().Grown(1).min);
}

Ref<Component> Finger::Find(const std::string& look) {
  std::vector<Ref<Component>> found;  // names first: "yes" may also be a word of the game below
  for (const Ref<Component>& component : FindAll<Component>()) {
    if (component->object().name() == look) found.push_back(component);
  }
  for (const Ref<Label>& label : FindAll<Label>()) {
    if (label->text() == look) found.push_back(label);
  }
  for (const Ref<Image>& image : FindAll<Image>()) {
    if (image->picture() && image->picture()->name == look) found.push_back(image);
  }
  std::erase_if(found, [](const Ref<Component>& each) { return !each->object().activeInHierarchy(); });
  if (found.empty()) throw ArgumentError("Nothing looks like \"" + look + "\"", "look");
  const auto reachable = std::ranges::find_if_not(found, [](const auto& each) { return IsCovered(*each); });
  return reachable == found.end() ? found.front() : *reachable;
}

}  // namespace Engine
