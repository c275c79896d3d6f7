#pragma once

#include "engine/drawing/Visual.h"
#include "foundation/Names.h"

namespace Engine {
class Sprite;
}

namespace Tandrel {

/// Treats the active sprites and panels on its object and below as one picture; a word, its cues and splats
/// keep their own look. Setting a value that the group has already changes none of the parts.
class SpriteGroup : public Component {
 public:
  explicit SpriteGroup(Vec2 size = {}) : _size(size) {}

  std::vector<Ref<Visual>> sizeTargets;  ///< The parts that take the group's size.

  Color color() const { return _color; }
  void color(Color value);
  /// From 0 to 1.
  float alpha() const { return _alpha; }
  void alpha(float value);
  Vec2 size() const { return _size; }
  void size(Vec2 value);

  /// Applies colour, alpha and size to the parts again, new parts included.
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

/// Keeps the `Cutout` on its object in the shape of the `target` sprite, so that splats show only on that
/// sprite.
class SpriteMaskLinker final : public Component {
 public:
  explicit SpriteMaskLinker(Ref<Sprite> target);

  Ref<Sprite> target;

  void UpdateAll();

 private:
  void OnFrame() override { UpdateAll(); }
};

/// Raises `onColorUpdateEvent` with the colour of `source` in every frame, for others to copy.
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
