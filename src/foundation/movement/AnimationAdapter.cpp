#include "foundation/movement/AnimationAdapter.h"

#include "engine/drawing/Sprite.h"
#include "engine/ui/CanvasGroup.h"

namespace Zelmor {

Vec2 ObjectSpriteAnimationAdapter::GetCurrentPosition() const { return target().position().xy(); }
void ObjectSpriteAnimationAdapter::SetPosition(Vec2 position) { target().position(position); }
float ObjectSpriteAnimationAdapter::GetCurrentAlpha() const { return target().Get<Sprite>()->color.a; }
void ObjectSpriteAnimationAdapter::SetAlpha(float alpha) { target().Get<Sprite>()->color.a = alpha; }

Vec2 UIAnimationAdapter::GetCurrentPosition() const { return target().anchoredPosition(); }
void UIAnimationAdapter::SetPosition(Vec2 position) { target().anchoredPosition(position); }
float UIAnimationAdapter::GetCurrentAlpha() const { return target().Get<CanvasGroup>()->alpha; }
void UIAnimationAdapter::SetAlpha(float alpha) { target().Get<CanvasGroup>()->alpha = alpha; }

}  // namespace Zelmor
