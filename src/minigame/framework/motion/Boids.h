#pragma once

#include "engine/core/Component.h"
#include "foundation/Names.h"

namespace Tandrel {

class Boid2DController;

/// One member of a flock: it swims ahead, keeps its distance and turns with its neighbours. Other boids find
/// it by its collider.
class Boid2D : public Component {
 public:
  Ref<Boid2DController> controller;            ///< A boid without a controller stands still.
  Ref<SceneObject> steerTransform = object();  ///< The object that is turned; its up is the boid's heading.

  /// The other boids within that distance.
  std::vector<Ref<Boid2D>> GetNearbyBoids(float detectionRadius) const;

 private:
  void OnFirstFrame() override;
  void OnPhysicsStep() override;
  void Movement();
  void MovementBounds();
  void Drift();
  void Rotation();
  Vec2 place() const { return object().position().xy(); }

  float _noiseOffset = 0;
};

/// A flock that circles a centre inside a rectangle.
class Boid2DController : public Component {
 public:
  Ref<SceneObject> center = object();  ///< The boids circle its position, and align with its heading too.
  bool isEnableBounds = true;
  Vec2 boundsOffset{-8, -2.62f}, boundsSize{9.8f, 7.56f};
  float velocity = 2;
  float velocityVariation = .5f;  ///< The share by which the speed wanders up and down.
  float rotationSpeed = 4;        ///< Degrees a second.
  float neighborDistance = 2;
  float driftMultiplier = 1.1f;  ///< How fast boids within `driftDetectionRadius` move apart.
  float driftDetectionRadius = 1;
  bool isEnableBoidsOnStart = true;

  Rect bounds() const { return Rect::Around(object().position().xy() + boundsOffset, boundsSize); }
  std::vector<Ref<Boid2D>> boids() const;
  int boidsCount() const { return int(boids().size()); }

  void AddBoid(const Ref<Boid2D>& boid);
  void RemoveBoid(const Ref<Boid2D>& boid);
  void EnableBoids(bool value);

 private:
  void OnFirstFrame() override { EnableBoids(isEnableBoidsOnStart); }

  std::vector<Ref<Boid2D>> _boids;
};

}  // namespace Tandrel
