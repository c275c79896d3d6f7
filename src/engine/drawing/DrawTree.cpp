#include "engine/drawing/DrawTree.h"

#include <algorithm>

#include "engine/core/App.h"
#include "engine/drawing/Painter.h"
#include "engine/physics/Collider.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Layout.h"

namespace Engine {

namespace {

/// One thing to draw, or a group drawn as one.
struct Item {
  std::pair<Layer, int> order = {Layer::Field, 0};
  Matrix place;
  float alpha = 1, grey = 0;
  bool takesTouch = true;
  const Visual* visual = nullptr;
  const Collider* collider = nullptr;
  const Mask* mask = nullptr;
  std::vector<Item> group;
};

void Sort(std::vector<Item>& items) { std::ranges::stable_sort(items, {}, &Item::order); }

void Collect(const SceneObject& object, Item look, std::vector<Item>& items) {
  if (!object.activeSelf() || object.isDestroyed()) return;
  const SortingGroup* sorting = nullptr;
  const Mask* mask = nullptr;
  std::vector<const Visual*> visuals;
  std::vector<const Collider*> colliders;
  for (const auto& component : object.components()) {
    if (!component->enabled()) {
      if (dynamic_cast<const Canvas*>(component.get())) return;
      continue;
    }
    if (auto* visual = dynamic_cast<const Visual*>(component.get())) {
      visuals.push_back(visual);
    } else if (auto* collider = dynamic_cast<const Collider*>(component.get())) {
      colliders.push_back(collider);
    } else if (auto* group = dynamic_cast<const SortingGroup*>(component.get())) {
      sorting = group;
    } else if (auto* area = dynamic_cast<const Mask*>(component.get())) {
      mask = area;
    } else if (auto* grey = dynamic_cast<const GreyscaleGroup*>(component.get())) {
      look.grey = std::max(look.grey, grey->amount);
    } else if (auto* fade = dynamic_cast<const CanvasGroup*>(component.get())) {
      look.alpha *= fade->alpha;
      look.takesTouch &= fade->blocksRaycasts;
    }
  }
  if (look.alpha <= 0) return;

  look.place = object.ToWorld();
  std::vector<Item> own;
  std::vector<Item>& target = sorting || mask ? own : items;
  for (const Visual* visual : visuals) {
    target.push_back(look);
    target.back().visual = visual;
    target.back().order.second += visual->order;
    target.back().takesTouch &= colliders.empty();
  }
  for (const Collider* collider : colliders) {
    target.push_back(look);
    target.back().collider = collider;
    if (!visuals.empty()) target.back().order.second += visuals.back()->order;
  }
  for (const auto& child : object.children()) Collect(*child, look, target);
  if (!sorting && !mask) return;

  Sort(own);
  if (sorting) look.order = {sorting->layer, sorting->order};
  look.mask = mask;
  look.group = std::move(own);
  items.push_back(std::move(look));
}

std::vector<Item> AllItems() {
  std::vector<Item> items;
  Scenes& scenes = App::Current().scenes;
  for (const auto& scene : scenes.loaded()) Collect(scene->root(), {}, items);
  Collect(scenes.persistent().root(), {}, items);
  Sort(items);
  return items;
}

void Draw(Painter& painter, const Item& item) {
  painter.place = item.place;
  painter.alpha = item.alpha;
  painter.grey = item.grey;
  if (item.mask) painter.BeginMask(item.mask->object().bounds, item.mask->radius);
  if (item.visual) Guard("drawing", [&] { item.visual->Draw(painter); });
  for (const Item& inner : item.group) Draw(painter, inner);
  if (item.mask) painter.EndMask();
}

void AddHits(const std::vector<Item>& items, Vec3 point, std::vector<Ref<Component>>& hits) {
  for (auto item = items.rbegin(); item != items.rend(); ++item) {
    const Vec2 local = (item->place.Inverse() * point).xy();
    if (item->mask && !item->mask->object().bounds.Contains(local)) continue;
    AddHits(item->group, point, hits);
    if (!item->takesTouch) continue;
    if (item->visual && item->visual->object().bounds.Contains(local)) {
      hits.push_back(const_cast<Visual*>(item->visual));
    } else if (item->collider && item->collider->shape().Contains(point.xy())) {
      hits.push_back(const_cast<Collider*>(item->collider));
    }
  }
}

}  // namespace

void DrawScenes(Painter& painter) {
  for (const Item& item : AllItems()) Draw(painter, item);
}

std::vector<Ref<Component>> HitsAt(Vec2 world) {
  std::vector<Ref<Component>> hits;
  AddHits(AllItems(), world, hits);
  return hits;
}

}  // namespace Engine
