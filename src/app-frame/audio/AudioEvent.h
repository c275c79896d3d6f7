#pragma once

#include "app-frame/audio/AudioSelector.h"
#include "engine/core/Tween.h"
#include "engine/sound/AudioSource.h"
#include "foundation/variables/GenericReference.h"

namespace Zelmor {

class BGMPlayer;

/// A sound of the app: what to play, and how. It plays on a source that the caller gives, as a rule through
/// the AudioChannel.
class AudioEvent : public Asset {
 public:
  virtual void Play(const Ref<AudioSource>& audioSource) = 0;
  virtual void Stop() = 0;
  virtual void Pause();
  virtual void Resume();
  /// True also while the sound is paused.
  virtual bool isPlaying() const;
  /// Silences what is playing, or lets it be heard again, as the user's switch now says.
  virtual void FollowSwitch() {}

 protected:
  /// Stops the event on its earlier source and makes this source its own.
  void TakeOver(const Ref<AudioSource>& audioSource);
  void StartClip(const Ref<AudioClip>& clip, bool loops, float delay = 0);
  void StopSource();
  /// The source that this event plays on; null once another event has taken it over.
  AudioSource* Source() const;

 private:
  Ref<AudioSource> _audioSource;
};

/// Music: one looping clip. It doesn't start while `BGMSwitch` is off.
class BGMAudioEvent : public AudioEvent {
 public:
  Ref<AudioClip> clip;
  Ref<BGMPlayer> player;  ///< The BGMPlayer that lists this music or has played it last.

  void Play(const Ref<AudioSource>& audioSource) override;
  /// Has `player` change to this music; does nothing without a player.
  void PlayViaBGMPlayer();
  void Stop() override { StopSource(); }
};

enum class PlayStrategy {
  Simple,       ///< One clip, once.
  OneShot,      ///< One clip, over whatever else the source plays; it can't be cut off.
  Loop,         ///< One clip, over and over until somebody stops it.
  Concatenate,  ///< All clips, one after another.
};

/// An effect or a voice, with a completion handler that runs when it has ended.
class SFXOrVOXAudioEvent : public AudioEvent {
 public:
  AudioClips clips;
  Ref<AudioSelector> audioSelector;  ///< Picks the clip of each play. Unset: the first clip.
  PlayStrategy playStrategy = PlayStrategy::Simple;
  float delay = 0;  ///< Seconds of silence before the sound.

  /// Sets the handler that runs once, at the end of the play under way or else of the next one.
  void SetCompletionHandler(Event<> completionHandler) { _completionHandler = std::move(completionHandler); }
  void RemoveCompletionHandler() { _completionHandler = {}; }

  void Play(const Ref<AudioSource>& audioSource) override;
  /// Ends the sound and drops the completion handler.
  void Stop() override;
  /// Ends the sound and runs the completion handler at once.
  void Skip();
  void Pause() override;
  void Resume() override;
  /// True from `Play` until the sound completes, is stopped or is skipped; never for a one-shot.
  bool isPlaying() const override;
  void FollowSwitch() override;

 protected:
  /// Whether the user has this kind of sound switched on.
  virtual bool isSwitchedOn() const = 0;
  /// If not, a play completes at once. Otherwise a sound that is switched off plays unheard.
  virtual bool canPlay() const { return true; }
  virtual float volumeController() const { return 1; }
  virtual float pitchController() const { return 1; }

 private:
  void PlayChain(AudioClips chain, float silence);
  void After(float seconds, std::function<void()> callback);
  void End();
  void Complete();

  Event<> _completionHandler;
  bool _isUnderWay = false;
  TweenId _timer = 0;
  float _pitch = 1;
};

/// An effect. Only a loop plays on while `SFXSwitch` is off, so that it is there when that is on again.
class SFXAudioEvent final : public SFXOrVOXAudioEvent {
 public:
  FloatReference volumeOverride = 1, pitchOverride = 1;

 private:
  bool isSwitchedOn() const override;
  bool canPlay() const override { return isSwitchedOn() || playStrategy == PlayStrategy::Loop; }
  float volumeController() const override { return volumeOverride; }
  float pitchController() const override { return pitchOverride; }
};

/// The effect of that name in the app's content; all callers share one asset. An unknown name is an error in
/// the log.
Ref<SFXAudioEvent> FindEffect(const std::string& name);

/// A spoken line. While `VOXSwitch` is off it plays unheard, since games wait for its end.
class VOXAudioEvent : public SFXOrVOXAudioEvent {
 private:
  bool isSwitchedOn() const override;
};

/// A voice whose clips are found while the app runs.
class RuntimeVOXAudioEvent : public VOXAudioEvent {
 public:
  void SetAudioClip(const Ref<AudioClip>& audioClip) { clips = {audioClip}; }
  void SetAudioClips(AudioClips audioClips) { clips = std::move(audioClips); }
  void ClearAudioClips() { clips.clear(); }
};

}  // namespace Zelmor
