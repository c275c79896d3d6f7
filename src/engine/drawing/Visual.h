#pragma once

#include "engine/core/Component.h"

namespace Engine {

class Painter;

/// What lies in front of what, before any order within.
enum class Layer { Backdrop, Field, Screen, Modal };

/// Something to see. What lies in front goes by layer, then by order, then by the place in the tree; on a
/// canvas it also says how much room it wants.
class Visual : public Component {
 public:
  Layer layer = Layer::Field;
  int order = 0;
  Color color = white;  ///< Colours all that it draws; tweens change it.

  /// How large it is drawn, apart from its object's scale.
  Vec2 size() const { return object().bounds.Size(); }
  void size(Vec2 value);

  virtual Vec2 Measure(float /*width*/) const { return {}; }
  virtual void Draw(Painter& /*painter*/) const {}
  /// Places its object's children, if it is one that does.
  virtual bool Arrange() { return false; }

 protected:
  /// The length of a style's unit in the object's own coordinates.
  float unit() const { return object().isOnCanvas() ? 1 : .01f; }

 private:
  void Appear(Appearance& appearance) const override;
};

/// Draws its object and all below as one, among its neighbours by layer and order.
class SortingGroup : public Component {
 public:
  explicit SortingGroup(Layer layer = Layer::Field, int order = 0) : layer(layer), order(order) {}
  Layer layer;
  int order;

 private:
  void Appear(Appearance& appearance) const override;
};

/// Takes the colours out of everything below it.
class GreyscaleGroup : public Component {
 public:
  float amount = 0;

 private:
  void Appear(Appearance& appearance) const override;
};

/// Hides its object, with all below, while it is turned away: the face of a card, or its back.
class OneSided : public Component {
  void Appear(Appearance& appearance) const override;
};

/// Shows its children only inside its own rounded area.
class Mask : public Component {
 public:
  explicit Mask(float radius = 0) : radius(radius) {}
  float radius;

 private:
  void Appear(Appearance& appearance) const override;
};

}  // namespace Engine
