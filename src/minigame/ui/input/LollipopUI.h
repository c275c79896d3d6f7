#pragma once

#include "engine/drawing/Picture.h"
#include "engine/physics/Physics3D.h"
#include "minigame/ui/input/Grip.h"

namespace Engine {
class Image;
}

namespace Tandrel {

/// A ring (the reticle) on a stick, so that the child's hand doesn't hide what it aims at. The object's
/// position is where the stick is held. The reticle turns gold over something that can be hit.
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
  /// This distance and the trigger setting below apply only to `ThreeD` detection.
  float detectionDistance = 10;
  Physics3D::Triggers detectionTriggerInteraction = Physics3D::Triggers::AsUsual;
  /// The reticle's picture without and with a hit; either may be empty.
  PictureRef reticleNormalSprite, reticleHitSprite;

  /// How many degrees the stick leans to the left.
  float reticleAngle() const { return object().localAngles().z; }
  void reticleAngle(float degrees);
  /// The distance from the finger to the middle of the reticle.
  float reticleDistance() const;
  void reticleDistance(float value);
  const Ref<Image>& reticle() const { return _reticle; }
  Vec3 reticleWorldPosition() const;
  const PictureRef& reticleSprite() const;
  void reticleSprite(PictureRef value);
  /// The picture of the stick.
  const PictureRef& sprite() const;
  void sprite(PictureRef value);

  /// Puts the stick's grip at that world position, and detects hits at once.
  void MoveTo(Vec3 position);
  /// Puts the reticle at that world position, and detects hits at once.
  void AimAt(Vec3 position);
  void MoveOffscreen();
  /// Fades it until it moves off the screen.
  void opacity(float value) { _group->alpha = value; }

  /// The hits of the last move or physics step; 3D hits are sorted nearest first.
  const std::vector<Ref<Collider>>& hits2D() const { return _hits2D; }
  const std::vector<RayHit3D>& hits() const { return _hits; }
  const Ray& ray() const { return _ray; }

 private:
  void OnPhysicsStep() override { Detect(); }
  void Detect();
  void FindHits();

  const float _ring;
  const Ref<CanvasGroup> _group = Attach<CanvasGroup>();
  const Ref<Image> _stick, _reticle;
  std::vector<Ref<Collider>> _hits2D;
  std::vector<RayHit3D> _hits;
  Ray _ray;
};

}  // namespace Tandrel
