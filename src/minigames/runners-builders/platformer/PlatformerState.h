#pragma once

#include <map>
#include <optional>

#include "app-frame/audio/AudioEvent.h"
#include "engine/drawing/Particles.h"
#include "minigames/runners-builders/platformer/StateControllerOf.h"

namespace Tandrel::Platformer {

/// How a kind of character looks and sounds while it runs, say, or falls. What a state leaves empty goes on
/// as the state before had it.
class PlatformerState : public Asset {
 public:
  std::vector<std::string> animations;  ///< One of them plays.
  bool isAnimationLooping = false;
  bool isAnimationSpeedDependent = false;
  std::optional<ParticleStyle> particleEffects;
  Ref<SFXAudioEvent> audioEvent;
  bool isAudioLooping = false;  ///< It repeats until another state's sound loops.
  float loopInterval = 1;
};

using PlatformerStateController = StateControllerOf<Ref<PlatformerState>>;

enum class PlatformerCharacterDirection { Left, Right };

/// Plays each state's animation on the figure beside it, which is drawn facing right.
class PlatformerAnimationController : public Component, public PlatformerStateController::IListener {
 public:
  float animationSpeedFactor = 1;

  void OnChangeState(Ref<PlatformerState> state) override;
  void SetDirection(PlatformerCharacterDirection direction);

 private:
  PlatformerCharacterDirection _direction = PlatformerCharacterDirection::Right;
};

/// Plays each state's sound on a source of its own, which is silent while the game is paused.
class PlatformerSFXController : public Component, public PlatformerStateController::IListener {
 public:
  void OnChangeState(Ref<PlatformerState> state) override;
  void PlayAudio(const Ref<PlatformerState>& state) { state->audioEvent->Play(_audioSource); }
  void MuteAudio(bool isMute);

 private:
  void OnEnabled() override { StopRoutine(_loopSFXRoutine); }
  void OnFrame() override;
  Routine LoopSFXRoutine(Ref<PlatformerState> state);

  const Ref<AudioSource> _audioSource = Attach<AudioSource>();
  RoutineHandle _loopSFXRoutine;
};

/// Plays each state's particles at its object's place.
class PlatformerVFXController : public Component, public PlatformerStateController::IListener {
 public:
  void OnChangeState(Ref<PlatformerState> state) override;

 private:
  std::map<const PlatformerState*, Ref<Particles>> _particlesOf;
  Ref<Particles> _currentParticleSystem;
};

}  // namespace Tandrel::Platformer
