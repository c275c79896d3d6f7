#pragma once

#include "engine/core/Component.h"

namespace Engine {

class Painter;

/// What lies in front of what, before any order within.
enum class Layer { Backdrop, Field, Screen, Modal };

/// Something to see. Among the others of its layer it is drawn by its order, then by its place in the tree;
/// on a canvas it also says how much room it wants.
class Visual : public Component {
 public:
  int order = 0;
  Color color = white;  ///< Colours all that it draws; tweens change it.

  virtual Vec2 Measure(float /*width*/) const { return {}; }
  virtual void Draw(Painter& /*painter*/) const {}
  /// Places its object's children, if it is one that does.
  virtual bool Arrange() { return false; }
};

/// Draws its object and all below as one, among its neighbours by layer and order.
class SortingGroup : public Component {
 public:
  explicit SortingGroup(Layer layer = Layer::Field, int order = 0) : layer(layer), order(order) {}
  Layer layer;
  int order;
};

/// Takes the colours out of everything below it.
class GreyscaleGroup : public Component {
 public:
  float amount = 0;
};

/// Shows its children only inside its own rounded area.
class Mask : public Component {
 public:
  explicit Mask(float radius = 0) : radius(radius) {}
  float radius;
};

}  // namespace Engine
