#include "minigame/ui/SoundSets.h"

#include "app-frame/audio/AudioChannel.h"

namespace Tandrel {

void RezivurArazideAudio::OnEnableModule() {
  _prevAudioMixerGroup = AudioChannel::GetVOXAudioSource()->outputGroup;
  RouteVoices(radioEffectMixerGroup);
}

void RezivurArazideAudio::OnDisableModule() {
  MinigameAudio::OnDisableModule();
  if (flightAmbience) flightAmbience->Stop();
  RouteVoices(_prevAudioMixerGroup);
}

void RezivurArazideAudio::RouteVoices(const Ref<OutputGroup>& group) {
  for (const int layer : {0, asideLayer}) AudioChannel::GetVOXAudioSource(layer)->outputGroup = group;
}

void RezivurArazideAudio::UpdateFlightAmbience(float value) {
  const float pitch = Blend(flightAmbiencePitchRange.x, flightAmbiencePitchRange.y, Clamp01(value));
  if (flightAmbience) flightAmbience->pitchOverride = pitch;  // or the next play would reset the pitch
  AudioChannel::GetSFXAudioSource(ambienceLayer)->pitch(pitch);
}

}  // namespace Tandrel
