#pragma once

#include "engine/drawing/Visual.h"
#include "foundation/Names.h"

namespace Engine {
class Sprite;
}

namespace Tandrel {

/// Treats the active sprites and panels on its object and below as one picture; a word, its cues and paint
/// keep their own look. Writing the value that it has touches none of them.
class SpriteGroup : public Component {
 public:
  explicit SpriteGroup(Vec2 size = {}) : _size(size) {}

  std::vector<Ref<Visual>> sizeTargets;  ///< Those that are drawn as large as the group.

  Color color() const { return _color; }
  void color(Color value);
  /// From 0 to 1.
  float alpha() const { return _alpha; }
  void alpha(float value);
  Vec2 size() const { return _size; }
  void size(Vec2 value);

  /// Gives all three to the parts again, new ones included.
  void UpdateAll();

 private:
  std::vector<Ref<Visual>> Parts() const;
  void UpdateColor();
  void UpdateAlpha();
  void UpdateSize();

  Color _color = white;
  float _alpha = 1;
  Vec2 _size;
};

/// Keeps the cutout beside it in the shape of a sprite, so that paint sticks to whatever that shows.
class SpriteMaskLinker final : public Component {
 public:
  explicit SpriteMaskLinker(Ref<Sprite> target);

  Ref<Sprite> target;

  void UpdateAll();

 private:
  void OnFrame() override { UpdateAll(); }
};

/// Tells the colour of something in every frame, for others to take it on.
class GraphicColorImitator : public Component {
 public:
  Ref<Visual> source;
  Event<Color> onColorUpdateEvent;

 private:
  void OnLateFrame() override {
    if (source) onColorUpdateEvent(source->color);
  }
};

}  // namespace Tandrel
