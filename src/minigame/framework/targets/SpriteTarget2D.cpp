#include "minigame/framework/targets/SpriteTarget2D.h"

#include "engine/drawing/Sprite.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics3D.h"
#include "minigame/framework/targets/SpriteGroup.h"

namespace Tandrel {

void SpriteTarget2D::spriteRenderer(const Ref<Sprite>& value) {
  if (std::exchange(_spriteRenderer, value) != value) SetDirtyFlag();
}

Ref<SpriteGroup> SpriteTarget2D::spriteGroup() const { return GetBelow<SpriteGroup>(); }

void SpriteTarget2D::Refresh() {
  if (_spriteRenderer) {
    if (gameElement()) {
      _spriteRenderer->picture(gameElement()->image);
      _spriteRenderer->color = gameElement()->imageColor;
    }
    _spriteRenderer->color.a = opacity();
    FitCollider(_spriteRenderer->picture() ? _spriteRenderer->size() : Vec2());
  } else if (const Ref<SpriteGroup> group = spriteGroup()) {
    group->alpha(opacity());
    FitCollider(group->size());
  }
}

void SpriteTarget2D::FitCollider(Vec2 shown) {
  const Vec3 size = Vec3(shown) + colliderSizeMargin;
  if (const Ref<Collider3D> body = GetBelow<Collider3D>()) {
    if (const Ref<BoxCollider3D> box = As<BoxCollider3D>(body)) box->size = size;
  } else if (const Ref<BoxCollider> box = As<BoxCollider>(GetBelow<Collider>())) {
    box->size(size.xy());
  }
}

}  // namespace Tandrel
