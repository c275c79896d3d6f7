#pragma once

#include "engine/drawing/Painter.h"
#include "engine/drawing/Visual.h"
#include "engine/text/TextLayout.h"

namespace Engine {

/// Lines its children up. Children given an anchor or told to fill keep out of the line.
class Stack : public Visual {
 public:
  float gap;
  Align align = Align::Centre;   ///< Across the line.
  Align spread = Align::Centre;  ///< Along it, when there is room left.

  Vec2 Measure(float width) const override;
  bool Arrange() override;

 protected:
  Stack(bool isRow, float gap);

 private:
  std::vector<SceneObject*> Line() const;
  const bool _isRow;
};

class Row : public Stack {
 public:
  Row();
  explicit Row(float gap) : Stack(true, gap) {}
  explicit Row(const Surface& surface);
};

class Column : public Stack {
 public:
  Column();
  explicit Column(float gap) : Stack(false, gap) {}
  explicit Column(const Surface& surface);
};

/// A sheet of at least 1920 x 1080 over the main camera's view. Switched off, it shows nothing of what it
/// holds.
class Canvas : public Visual {
 public:
  explicit Canvas(Layer layer = Layer::Screen, int order = 0);
};

/// A canvas whose anchored children keep the theme's margin to the edges.
class Screen : public Canvas {
 public:
  Screen();
};

/// The room that an object wants when it may be so wide.
Vec2 Measure(const SceneObject& object, float width);
/// Gives an object its area in its parent, and all below theirs.
void Place(SceneObject& object, Rect area);
/// Brings every canvas in line with what has changed since the last call; a frame ends with it.
void LayOutCanvases();

}  // namespace Engine
