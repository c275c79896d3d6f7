#pragma once

#include "app-frame/juice/JuiceMachine.h"
#include "engine/drawing/Gradient.h"
#include "minigame/framework/shooting/Gun.h"
#include "minigame/framework/shooting/PaintSplat.h"

namespace Tandrel {

/// A ball of paint that leaves a splat of its colour on everything near where it lands.
class PaintballBullet : public Bullet, public ISpawnable {
 public:
  enum class Mode {
    TwoD,    ///< `bulletTravel` moves the ball, and it hits 2D colliders where that animation ends.
    ThreeD,  ///< The ball flies to its destination, and hits 3D colliders there.
  };

  explicit PaintballBullet(const std::string& picture = "paint-ball", float height = .62f)
      : sprite(Attach<Sprite>(picture, height)) {}

  const Ref<Sprite> sprite;
  Mode mode = Mode::TwoD;
  Gradient colorGradient;  ///< Each shot takes a random colour from this gradient.
  float hitRadius = 1;
  Ref<Spawner> splatSpawner = paintSplats;  ///< Without a spawner the ball leaves no splats.
  bool isSplatOnGround = true;  ///< Also leaves a splat on the ground, besides those on what it hits.
  JuiceMachine bulletTravel{*this};
  FloatReference travelSpeedAdaptiveFactor = 1;  ///< Multiplies the speed in `ThreeD` mode; 0 counts as 1.
  float distToConsiderHit = .05f;

  void Fire() override;
  void Pause() override;
  void Resume() override;
  void Copy(const SceneObject& original) override { object().localScale(original.localScale()); }

 private:
  void OnFrame() override;
  /// Moves the ball by one frame, and returns whether it has arrived.
  bool Fly();
  void Hit();
  void CreateSplat(const Ref<Visual>& surface);

  bool _isInFlight = false, _isPaused = false;
};

}  // namespace Tandrel
