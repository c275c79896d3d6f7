#pragma once

#include "engine/core/Component.h"
#include "foundation/Names.h"

namespace Engine {
class BoxCollider;
class Particles;
class Pointer;
}  // namespace Engine

namespace Tandrel::Rizi {

/// The paddle, drawn as a glow-worm that faces left. It follows a finger up and down and bats the eggs back.
/// Until it is woken up, the worm sits below the middle, clear of the game's title.
class RiziPaddle : public Component {
 public:
  RiziPaddle();

  float paddleLength = 3;
  float levelLength = 8.4f;  ///< The height of the band in which the paddle stays.
  float colliderLengthExtension = .5f;
  float additionalCeilingHeight = 0;  ///< Half of this height is kept free at the top of the band.

  /// The handle that is shown in place of the input disk while the child holds it.
  const Ref<SceneObject>& greenDisk() const { return _greenDisk; }
  bool isTouched() const { return bool(_finger); }

  void WakeUp();
  /// Follows this finger from now on.
  void Move(Pointer& finger);
  void Reset();

 private:
  void OnFrame() override;
  void OnCollisionEnter(Collider& egg) override;
  void UpdatePaddleLength();
  void HoldDiskBelowTheBar();

  const Ref<BoxCollider> _collider;
  std::vector<Ref<SceneObject>> _rings;  // from the tail to the head
  Ref<SceneObject> _worm, _arm, _greenDisk;
  Ref<Particles> _sparkle;
  Ref<Pointer> _finger;
  float _bend = 0;
};

}  // namespace Tandrel::Rizi
