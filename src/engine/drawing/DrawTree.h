#pragma once

#include "engine/drawing/Appearance.h"
#include "engine/drawing/Visual.h"

namespace Engine {

class Strides;

/// What is active in all loaded scenes, from back to front.
class DrawTree {
 public:
  static DrawTree& Current();

  void Draw(Painter& painter);
  /// What a finger on a point of the world can mean, the topmost first: colliders, and what is seen on
  /// objects that have none.
  std::vector<Ref<Component>> HitsAt(Vec2 world);

 private:
  struct Item {
    Look look;
    Matrix place;
    const Visual* visual = nullptr;
    const Collider* collider = nullptr;
    const Mask* mask = nullptr;
    int group = -1;  // what is drawn in its stead
  };
  /// Where an item stands among the others of its group.
  struct Entry {
    int64_t order;
    int item;
  };
  using Group = std::vector<Entry>;

  /// With strides, things stand where they are drawn; without, where they are.
  void Gather(const Strides* strides = nullptr);
  void Visit(const SceneObject& object, const Look& look, int group, const Matrix* zoom = nullptr,
             Vec3 lag = {});
  int NewGroup();
  void Add(int group, Layer layer, int order, const Item& item);
  void Sort(int group);
  void Draw(Painter& painter, int group) const;
  void AddHits(int group, Vec3 point, std::vector<Ref<Component>>& hits) const;

  const Strides* _strides = nullptr;
  // They keep their memory from frame to frame.
  std::vector<Item> _items;
  std::vector<Group> _groups;
  int _groupCount = 0;
  std::vector<const Visual*> _visuals;
  std::vector<const Collider*> _colliders;
};

}  // namespace Engine
