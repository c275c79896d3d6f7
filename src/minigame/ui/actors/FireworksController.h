#pragma once

#include "app-frame/audio/AudioEvent.h"

namespace Engine {
class Particles;
class Sprite;
}  // namespace Engine

namespace Tandrel {

/// Lights up a part of the sky.
class Firework : public Component {
 public:
  Firework(Color color, float height);

  void Play();

 private:
  const Color _color;
  Ref<Sprite> _flash, _burst;
  Ref<Particles> _sparks;
};

/// Lets off fireworks one after another, never the same twice running. A show goes by game time, so it waits
/// under a pause.
class FireworksController : public Component {
 public:
  /// Adds one firework of that height at each place, in colours that take turns.
  FireworksController(const std::vector<Vec2>& places, float height);

  float fireworksPlayDelay = .25f;
  Ref<SFXAudioEvent> fireworkSFX = FindEffect("firework");

  /// Replaces a show that is under way, whose `onComplete` is dropped.
  void PlayFireworks(int count, Event<> onComplete = {});
  /// Lets off as many fireworks as there are places.
  void PlayFireworks() { PlayFireworks(int(_fireworks.size())); }
  bool IsFireworksPlaying() const { return _isFireworksPlaying; }

 private:
  void OnDisabled() override { _isFireworksPlaying = false; }
  Routine PlayFireworksRoutine(int count, Event<> onComplete);
  void PlayFirework();

  std::vector<Ref<Firework>> _fireworks;
  RoutineHandle _show;
  int _lastFireworkPlayIndex = -1;
  bool _isFireworksPlaying = false;
};

}  // namespace Tandrel
