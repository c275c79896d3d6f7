#include "engine/drawing/DrawTree.h"

#include <algorithm>

#include "engine/core/App.h"
#include "engine/drawing/Painter.h"
#include "engine/physics/Collider.h"
#include "engine/ui/Layout.h"

namespace Engine {

DrawTree& DrawTree::Current() { return RunState<DrawTree>(); }

int DrawTree::NewGroup() {
  if (_groupCount == int(_groups.size())) _groups.emplace_back();
  _groups[_groupCount].clear();
  return _groupCount++;
}

void DrawTree::Add(int group, Layer layer, int order, const Item& item) {
  _groups[group].push_back({int64_t(layer) << 32 | (uint32_t(order) ^ 0x80000000), int(_items.size())});
  _items.push_back(item);
}

void DrawTree::Sort(int group) {
  if (!std::ranges::is_sorted(_groups[group], {}, &Entry::order)) {
    std::ranges::stable_sort(_groups[group], {}, &Entry::order);
  }
}

void DrawTree::Visit(const SceneObject& object, const Look& look, int group) {
  if (!object.activeSelf() || object.isDestroyed()) return;
  _visuals.clear();
  _colliders.clear();
  Appearance appearance{look, object.ToWorld(), _visuals, _colliders};
  for (const auto& component : object.components()) {
    if (component->enabled()) {
      component->Appear(appearance);
    } else if (dynamic_cast<const Canvas*>(component.get())) {
      return;  // it hides all that lies on it
    }
  }
  if (appearance.alpha <= 0) return;

  Item item{appearance, appearance.place};
  const bool isGroup = appearance.sorting || appearance.mask;
  const int target = isGroup ? NewGroup() : group;
  item.look.takesTouch &= _colliders.empty();
  for (const Visual* visual : _visuals) {
    item.visual = visual;
    Add(target, visual->layer, visual->order, item);
  }
  item.look.takesTouch = appearance.takesTouch;
  const Visual* latest = std::exchange(item.visual, nullptr);
  for (const Collider* collider : _colliders) {
    item.collider = collider;
    Add(target, latest ? latest->layer : Layer::Field, latest ? latest->order : 0, item);
  }
  item.collider = nullptr;
  for (const auto& child : object.children()) Visit(*child, appearance, target);
  if (!isGroup) return;

  Sort(target);
  item.mask = appearance.mask;
  item.group = target;
  const SortingGroup* sorting = appearance.sorting;
  Add(group, sorting ? sorting->layer : Layer::Field, sorting ? sorting->order : 0, item);
}

void DrawTree::Gather() {
  _items.clear();
  _groupCount = 0;
  const int all = NewGroup();
  Scenes& scenes = App::Current().scenes;
  for (const auto& scene : scenes.loaded()) Visit(scene->root(), {}, all);
  Visit(scenes.persistent().root(), {}, all);
  Sort(all);
}

void DrawTree::Draw(Painter& painter) {
  Gather();
  Draw(painter, 0);
}

void DrawTree::Draw(Painter& painter, int group) const {
  for (const Entry& entry : _groups[group]) {
    const Item& item = _items[entry.item];
    painter.place = item.place;
    painter.alpha = item.look.alpha;
    painter.grey = item.look.grey;
    if (item.mask) painter.BeginMask(item.mask->object().bounds, item.mask->radius);
    if (item.visual) Guard("drawing", [&] { item.visual->Draw(painter); });
    if (item.group >= 0) Draw(painter, item.group);
    if (item.mask) painter.EndMask();
  }
}

std::vector<Ref<Component>> DrawTree::HitsAt(Vec2 world) {
  Gather();
  std::vector<Ref<Component>> hits;
  AddHits(0, world, hits);
  return hits;
}

void DrawTree::AddHits(int group, Vec3 point, std::vector<Ref<Component>>& hits) const {
  for (size_t i = _groups[group].size(); i-- > 0;) {
    const Item& item = _items[_groups[group][i].item];
    const Vec2 local = (item.place.Inverse() * point).xy();
    if (item.mask && !item.mask->object().bounds.Contains(local)) continue;
    if (item.group >= 0) AddHits(item.group, point, hits);
    if (!item.look.takesTouch) continue;
    if (item.visual && item.visual->object().bounds.Contains(local)) {
      hits.push_back(const_cast<Visual*>(item.visual));
    } else if (item.collider && item.collider->shape().Contains(point.xy())) {
      hits.push_back(const_cast<Collider*>(item.collider));
    }
  }
}

}  // namespace Engine
