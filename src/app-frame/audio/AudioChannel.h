#pragma once

#include "app-frame/audio/AudioEvent.h"

namespace Zelmor {

/// Plays the app's sounds, on sources of its own for each kind (BGM: music, SFX: effects, VOX: voices) and
/// layer. One voice speaks at a time. The events that it has played are tracked, so that they can be paused,
/// skipped or stopped together; a change of the active scene stops them all.
///
///   AudioChannel::Play(welcome, {this, &Door::Open});
struct AudioChannel {
  // A missing event is only a warning, since it mustn't hold up a game.
  static void Play(const Ref<BGMAudioEvent>& bgmAudioEvent, int layer = 0);
  static void Play(const Ref<SFXAudioEvent>& sfxAudioEvent, int layer = 0);
  /// Skips the voice that is speaking and plays this one. `onComplete` runs once:
  /// - when the voice has said its last clip, in real time, also with voices switched off;
  /// - inside the call that skips it, which the next voice's `Play` does: so lines in a row are chained by
  ///   `PlayInARow` or `FindVoiceInARow`, since one that a completion starts then is skipped as well;
  /// - inside this call when there is nothing to play.
  /// It never runs for a voice that is stopped, as all are by a change of the active scene.
  static void Play(const Ref<VOXAudioEvent>& voxAudioEvent, const Event<>& onComplete = {}, int layer = 0);
  /// Gives the event this clip and plays it. Without a clip, `onComplete` runs at once and the current voice
  /// goes on.
  static void Play(const Ref<RuntimeVOXAudioEvent>& runtimeVOXAudioEvent, const Ref<AudioClip>& clip,
                   const Event<>& onComplete = {}, int layer = 0);
  /// Plays these clips one after another on the event, as one voice with one completion.
  static void PlayInARow(const Ref<RuntimeVOXAudioEvent>& runtimeVOXAudioEvent, AudioClips clips,
                         const Event<>& onComplete = {}, int layer = 0);
  /// For a routine: plays the voice, and waits until it has ended or been skipped or stopped.
  [[nodiscard]] static Wait Say(const Ref<VOXAudioEvent>& voxAudioEvent);
  /// The same wait for a voice that has been started before.
  [[nodiscard]] static Wait UntilSaid(const Ref<VOXAudioEvent>& voxAudioEvent);
  /// Tracks an event that plays on a source of its own, so that it is stopped with the others.
  static void TrackAudioEvent(const Ref<AudioEvent>& audioEvent);

  static void SkipAllTrackedVOXAudioEvent();
  static void PauseAllTrackedVOXAudioEvent();
  static void ResumeAllTrackedVOXAudioEvent();
  static void StopAllTrackedAudioEvent();

  static Event<Ref<VOXAudioEvent>>& onVOXStartPlay();
  static Event<Ref<VOXAudioEvent>>& onVOXFinishPlay();

  static Ref<AudioSource> GetBGMAudioSource(int layer = 0);
  static Ref<AudioSource> GetSFXAudioSource(int layer = 0);
  static Ref<AudioSource> GetVOXAudioSource(int layer = 0);
};

}  // namespace Zelmor
