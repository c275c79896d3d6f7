#pragma once

#include "minigame/models/rounds/GameTarget.h"

namespace Engine {
class Sprite;
}

namespace Tandrel {

class SpriteGroup;

/// A target that shows its element's picture, or else is the sprite group below it. The box collider on it or
/// below, flat or in space, is kept as large as that.
class SpriteTarget2D : public GameTarget {
 public:
  Vec3 colliderSizeMargin;

  /// Shows the element's picture; without one the target looks the same for every element.
  const Ref<Sprite>& spriteRenderer() const { return _spriteRenderer; }
  void spriteRenderer(const Ref<Sprite>& value);
  Ref<SpriteGroup> spriteGroup() const;

  void Refresh() override;

 private:
  void FitCollider(Vec2 shown);

  Ref<Sprite> _spriteRenderer;
};

}  // namespace Tandrel
