#pragma once

#include "engine/core/Component.h"
#include "foundation/Names.h"

namespace Engine {
class BoxCollider;
class Particles;
class Pointer;
}  // namespace Engine

namespace Tandrel::Rizi {

/// The glow-worm that bats the eggs back. It looks to the left, and goes up and down with a finger.
class RiziPaddle : public Component {
 public:
  RiziPaddle();

  float paddleLength = 3;
  float levelLength = 8.4f;  ///< The height of the band in which it stays.
  float colliderLengthExtension = .5f;
  float additionalCeilingHeight = 0;  ///< Half of it is kept free at the top of the band.

  /// Stands in for the disk while that is held.
  const Ref<SceneObject>& greenDisk() const { return _greenDisk; }
  bool isTouched() const { return bool(_finger); }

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
  Ref<SceneObject> _arm, _greenDisk;
  Ref<Particles> _sparkle;
  Ref<Pointer> _finger;
  float _bend = 0;
};

}  // namespace Tandrel::Rizi
