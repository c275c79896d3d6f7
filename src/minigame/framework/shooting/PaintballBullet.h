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
    TwoD,    ///< `bulletTravel` carries it from its start, and it hits flat colliders where that ends.
    ThreeD,  ///< It flies to its destination by itself, and hits the colliders in space there.
  };

  explicit PaintballBullet(const std::string& picture = "paint-ball", float height = .62f)
      : sprite(Attach<Sprite>(picture, height)) {}

  const Ref<Sprite> sprite;
  Mode mode = Mode::TwoD;
  Gradient colorGradient;  ///< Each shot draws its colour from it.
  float hitRadius = 1;
  Ref<Spawner> splatSpawner = paintSplats;  ///< Nothing: it leaves no trace.
  bool isSplatOnGround = true;              ///< Besides those on what it hits.
  JuiceMachine bulletTravel{*this};
  FloatReference travelSpeedAdaptiveFactor = 1;  ///< For a flight in space; 0 counts as 1.
  float distToConsiderHit = .05f;

  void Fire() override;
  void Pause() override;
  void Resume() override;
  void Copy(const SceneObject& original) override { object().localScale(original.localScale()); }

 private:
  void OnFrame() override;
  /// Answers whether it has arrived.
  bool Fly();
  void Hit();
  void CreateSplat(const Ref<Visual>& surface);

  bool _isInFlight = false, _isPaused = false;
};

}  // namespace Tandrel
