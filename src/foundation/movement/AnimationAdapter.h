#pragma once

#include "engine/core/Component.h"
#include "foundation/Names.h"

namespace Zelmor {

/// Gives an animation step one way to move, turn, scale and fade an object, whether that stands in the play
/// field or on a canvas.
class AnimationAdapter {
 public:
  /// The component's object is animated, and the component's routines run the steps.
  explicit AnimationAdapter(Component& runner) : animationRunner(runner) {}
  virtual ~AnimationAdapter() = default;

  Component& animationRunner;

  virtual Vec2 GetCurrentPosition() const = 0;
  virtual void SetPosition(Vec2 position) = 0;
  Vec3 GetCurrentRotation() const { return target().angles(); }
  void SetRotation(Vec3 degrees) { target().angles(degrees); }
  Vec3 GetCurrentScale() const { return target().localScale(); }
  void SetScale(Vec3 scale) { target().localScale(scale); }
  virtual float GetCurrentAlpha() const = 0;
  virtual void SetAlpha(float alpha) = 0;

 protected:
  SceneObject& target() const { return animationRunner.object(); }
};

/// For an object with a Sprite in the play field. Setting its position puts it at z = 0.
class ObjectSpriteAnimationAdapter : public AnimationAdapter {
 public:
  using AnimationAdapter::AnimationAdapter;
  Vec2 GetCurrentPosition() const override;
  void SetPosition(Vec2 position) override;
  float GetCurrentAlpha() const override;
  void SetAlpha(float alpha) override;
};

/// For an object with a CanvasGroup on a canvas. Its position is the anchored one.
class UIAnimationAdapter : public AnimationAdapter {
 public:
  using AnimationAdapter::AnimationAdapter;
  Vec2 GetCurrentPosition() const override;
  void SetPosition(Vec2 position) override;
  float GetCurrentAlpha() const override;
  void SetAlpha(float alpha) override;
};

}  // namespace Zelmor
