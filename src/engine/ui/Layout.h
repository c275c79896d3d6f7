#pragma once

#include <array>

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
  Stack(bool isRow, float gap) : gap(gap), _isRow(isRow) {}

 private:
  struct Part {
    SceneObject* object;
    Vec2 size;
  };
  std::vector<Part> Parts(float width) const;
  float LengthOf(const std::vector<Part>& parts) const;
  float& Along(Vec2& size) const { return _isRow ? size.x : size.y; }
  float& Across(Vec2& size) const { return _isRow ? size.y : size.x; }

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

/// Fills rows of so many children from the top left, all equally large.
class Grid : public Visual {
 public:
  explicit Grid(int columns);
  explicit Grid(int columns, float gap) : columns(columns), gap(gap) {}
  int columns;
  float gap;

  Vec2 Measure(float width) const override;
  bool Arrange() override;
};

/// A sheet of at least 1920 x 1080 over the main camera's view. Switched off, it shows nothing of what it
/// holds.
class Canvas : public Visual {
 public:
  explicit Canvas(Layer layer = Layer::Screen, int order = 0);
};

/// A canvas whose anchored children keep the theme's margin to the edges, and clear of what covers the screen
/// there.
class Screen : public Canvas {
 public:
  Screen();

 private:
  void KeepClear();
};

/// The room that an object wants when it may be so wide.
Vec2 Measure(const SceneObject& object, float width);
/// Gives an object its area in its parent, and all below theirs.
void Place(SceneObject& object, Rect area);
/// Brings every canvas in line with what has changed since the last call. Each frame does so before it is
/// drawn; call it where the new places are needed at once.
void LayOutCanvases();

/// Where the corners stand in the world: lower left, upper left, upper right, lower right.
std::array<Vec3, 4> WorldCorners(const SceneObject& object);
/// Whether a point of the screen lies on the object's area.
bool ContainsScreenPoint(const SceneObject& object, Vec2 screen);

}  // namespace Engine
