#pragma once

#include "engine/drawing/Picture.h"
#include "engine/physics/Physics3D.h"
#include "minigame/ui/input/Grip.h"

namespace Engine {
class Image;
}

namespace Tandrel {

/// A ring on a stick that aims for the finger, so that the hand doesn't hide what it aims at. It stands where
/// the stick is held, and its ring turns gold over something that can be hit.
class LollipopUI : public Grip {
 public:
  enum class DetectionMode { TwoD, ThreeD };

  /// `ring` is the ring's width on the canvas.
  explicit LollipopUI(float ring = 260);

  bool shouldDetect = true;
  DetectionMode detectionMode = DetectionMode::TwoD;
  size_t detectionBufferSize = 10;  ///< The most hits that are kept.
  float detectionRadius = .2f;
  LayerMask detectionLayer = allLayers;
  float detectionDistance = 10;  ///< Like the next, only in space.
  Physics3D::Triggers detectionTriggerInteraction = Physics3D::Triggers::AsUsual;
  /// The ring without and with a hit; either may be nothing.
  PictureRef reticleNormalSprite, reticleHitSprite;

  /// How many degrees it leans to the left.
  float reticleAngle() const { return object().localAngles().z; }
  void reticleAngle(float degrees);
  /// From the finger to the middle of the ring.
  float reticleDistance() const;
  void reticleDistance(float value);
  const Ref<Image>& reticle() const { return _reticle; }
  Vec3 reticleWorldPosition() const;
  const PictureRef& reticleSprite() const;
  void reticleSprite(PictureRef value);
  /// The stick.
  const PictureRef& sprite() const;
  void sprite(PictureRef value);

  /// Puts the stick there in the world, and looks at once what lies under the ring.
  void MoveTo(Vec3 position);
  /// The same, with the ring there.
  void AimAt(Vec3 position);
  void MoveOffscreen();

  /// What it found at the last move or physics step; in space, the nearest first.
  const std::vector<Ref<Collider>>& hits2D() const { return _hits2D; }
  const std::vector<RayHit3D>& hits() const { return _hits; }
  const Ray& ray() const { return _ray; }

 private:
  void OnPhysicsStep() override { Detect(); }
  void Detect();
  void FindHits();

  const float _ring;
  const Ref<Image> _stick, _reticle;
  std::vector<Ref<Collider>> _hits2D;
  std::vector<RayHit3D> _hits;
  Ray _ray;
};

}  // namespace Tandrel
