#pragma once

#include <tuple>

#include "engine/drawing/Appearance.h"
#include "engine/drawing/Perspective.h"
#include "engine/drawing/Visual.h"

namespace Engine {

class Strides;

/// What is active in all loaded scenes, from back to front.
class DrawTree {
 public:
  static DrawTree& Current();

  void Draw(Painter& painter);
  /// Draws the play field as a second camera sees it, and the canvases of the `Backdrop` as they are.
  /// `toScreen` puts that camera's plane on the screen's, with its z as the plane's middle.
  void DrawThrough(Painter& painter, const Perspective& perspective, const Matrix& toScreen, float alpha);
  /// What a finger on a point of the flat plane can mean, the topmost first: colliders, and what is seen on
  /// objects that have none.
  std::vector<Ref<Component>> HitsAt(Vec2 flat);

 private:
  struct Item {
    Look look;
    Matrix place;
    const Visual* visual = nullptr;
    const Collider* collider = nullptr;
    const Mask* mask = nullptr;
    // The index of the sorting group that this item stands for, or -1.
    int group = -1;
    bool isInDepth = false;
  };
  /// Where an item stands among the others of its group.
  struct Entry {
    Layer layer;
    float nearness;
    int order;
    int item;

    auto rank() const { return std::tuple(layer, nearness, order); }
  };
  /// What an object takes over from those above it.
  struct Above {
    Look look;
    int group = 0;
    const Matrix* zoom = nullptr;
    Vec3 lag;
    float nearness = 0;
    bool isOnCanvas = false;
  };
  using Group = std::vector<Entry>;

  /// With `strides`, objects are gathered at their drawn places between two physics steps; without, at their
  /// true places.
  void Gather(const std::optional<Perspective>& perspective, const Strides* strides = nullptr,
              float alpha = 1);
  void Visit(const SceneObject& object, const Above& above);
  float NearnessOf(const SceneObject& object, const Appearance& appearance, const Above& above) const;
  int NewGroup();
  void Add(int group, Layer layer, float nearness, int order, const Item& item);
  void Sort(int group);
  void Draw(Painter& painter, int group) const;
  void AddHits(int group, Vec2 flat, std::vector<Ref<Component>>& hits) const;

  const Strides* _strides = nullptr;
  std::optional<Perspective> _perspective;
  Vec3 _depthAxis;
  Matrix _lens;
  bool _isSecondCamera = false;
  // They keep their memory from frame to frame.
  std::vector<Item> _items;
  std::vector<Group> _groups;
  int _groupCount = 0;
  std::vector<const Visual*> _visuals;
  std::vector<const Collider*> _colliders;
};

}  // namespace Engine
