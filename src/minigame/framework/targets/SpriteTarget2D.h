#pragma once

#include "minigame/models/rounds/GameTarget.h"

namespace Engine {
class Sprite;
}

namespace Tandrel {

class SpriteGroup;

/// A target that shows its element's picture on `spriteRenderer`, or without one shows the `SpriteGroup`
/// below it. Its box collider, 2D or 3D, is kept at the size of what it shows.
class SpriteTarget2D : public GameTarget {
 public:
  Vec3 colliderSizeMargin;

  /// Shows the element's picture. A target without this sprite looks the same for every element.
  const Ref<Sprite>& spriteRenderer() const { return _spriteRenderer; }
  void spriteRenderer(const Ref<Sprite>& value);
  Ref<SpriteGroup> spriteGroup() const;

  void Refresh() override;

 private:
  void FitCollider(Vec2 shown);

  Ref<Sprite> _spriteRenderer;
};

}  // namespace Tandrel
