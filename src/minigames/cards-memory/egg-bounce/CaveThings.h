#pragma once

#include "app-frame/audio/AudioEvent.h"

namespace Engine {
class Particles;
class Sprite;
}  // namespace Engine

namespace Tandrel::Rizi {

class RiziEgg;

/// Turns its object steadily, at `speed` degrees a second.
class Spin : public Component {
 public:
  explicit Spin(float speed) : _speed(speed) {}

 private:
  void OnFrame() override;

  const float _speed;
};

/// A rock, crystal or mushroom that stands on its object's position, and wobbles when an egg bounces off it.
class Bumper : public Component {
 public:
  Bumper(const std::string& picture, float height);

 private:
  void OnCollisionEnter(Collider& egg) override;

  const Ref<Sprite> _look;
};

/// Swallows an egg, which flies on out of another portal.
class RiziPortal : public Component {
 public:
  RiziPortal();

  /// Must lie inside another portal: a teleported egg is kinematic until it enters that one.
  Ref<SceneObject> portalExit;

 private:
  void OnTriggerEnter(Collider& other) override;

  const Ref<SFXAudioEvent> _whoosh = FindEffect("rizi-portal");
};

/// A whirl that bends the path of the eggs that fly through it.
class RiziBlackhole : public Component {
 public:
  RiziBlackhole();

  float forceMultiplier = 2;

 private:
  void OnTriggerStay(Collider& other) override;
};

/// The nest into which an egg tumbles when it leaves the game, to hatch there.
class Hatchery : public Component {
 public:
  Hatchery();

  void Hatch(const RiziEgg& egg);

 private:
  struct Seat {
    Ref<SceneObject> egg, puffling;
  };

  void Welcome(const Seat& seat);

  const Ref<SFXAudioEvent> _cheep = FindEffect("rizi-hatch");
  std::vector<Seat> _seats;
  Ref<Particles> _puff;
  size_t _hatched = 0;
};

}  // namespace Tandrel::Rizi
