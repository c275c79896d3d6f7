#include "minigames/runners-builders/platformer/PlatformerState.h"

#include "engine/core/Time.h"
#include "engine/drawing/SkeletonAnimation.h"

namespace Tandrel::Platformer {

void PlatformerAnimationController::OnChangeState(Ref<PlatformerState> state) {
  if (state->animations.empty()) return;
  const Ref<SkeletonAnimation> figure = Get<SkeletonAnimation>();
  figure->timeScale = state->isAnimationSpeedDependent ? animationSpeedFactor : 1;
  figure->SetAnimation(RandomItem(state->animations), state->isAnimationLooping);
}

void PlatformerAnimationController::SetDirection(PlatformerCharacterDirection direction) {
  if (std::exchange(_direction, direction) == direction) return;
  object().localScale(object().localScale() * Vec3(-1, 1, 1));
}

void PlatformerSFXController::OnChangeState(Ref<PlatformerState> state) {
  if (!state->audioEvent) return;
  if (!state->isAudioLooping) return PlayAudio(state);
  StopRoutine(_loopSFXRoutine);
  _loopSFXRoutine = StartRoutine(LoopSFXRoutine(state));
}

void PlatformerSFXController::MuteAudio(bool isMute) {
  if (_audioSource->mute() != isMute) _audioSource->mute(isMute);
}

void PlatformerSFXController::OnFrame() { MuteAudio(Time::scale() == 0); }

Routine PlatformerSFXController::LoopSFXRoutine(Ref<PlatformerState> state) {
  for (double due = Time::now();;) {
    PlayAudio(state);
    due += state->loopInterval;
    co_await Seconds(due - Time::now());
  }
}

void PlatformerVFXController::OnChangeState(Ref<PlatformerState> state) {
  if (!state->particleEffects) return;
  if (_currentParticleSystem) _currentParticleSystem->Stop();
  Ref<Particles>& particles = _particlesOf[state.Get()];
  if (!particles) particles = Add<Particles>(*state->particleEffects);
  _currentParticleSystem = particles;
  particles->Play();
}

}  // namespace Tandrel::Platformer
