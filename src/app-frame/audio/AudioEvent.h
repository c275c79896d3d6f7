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
  /// Also while it is paused.
  virtual bool isPlaying() const;

 protected:
  /// From now on it plays there, and no longer where it did.
  void TakeOver(const Ref<AudioSource>& audioSource);
  void StartClip(const Ref<AudioClip>& clip, bool loops, float delay = 0);
  void StopSource();

 private:
  /// The source that this event plays on, until another one takes it over.
  AudioSource* Source() const;

  Ref<AudioSource> _audioSource;
};

/// Music: one clip, over and over, unless the player has music switched off.
class BGMAudioEvent : public AudioEvent {
 public:
  Ref<AudioClip> clip;
  Ref<BGMPlayer> player;  ///< The one that has it among its music.

  void Play(const Ref<AudioSource>& audioSource) override;
  /// Changes that player's music to this; without a player it does nothing.
  void PlayViaBGMPlayer();
  void Stop() override { StopSource(); }
};

enum class PlayStrategy {
  Simple,       ///< One clip, once.
  OneShot,      ///< Over whatever else the source plays; nothing cuts it off.
  Loop,         ///< One clip, over and over until somebody stops it.
  Concatenate,  ///< All clips, one after another.
};

/// An effect or a voice, with something to run when it has come to its end.
class SFXOrVOXAudioEvent : public AudioEvent {
 public:
  AudioClips clips;
  Ref<AudioSelector> audioSelector;  ///< Nothing: the first clip.
  PlayStrategy playStrategy = PlayStrategy::Simple;
  float delay = 0;  ///< Seconds of silence before the sound.

  /// What runs once when the next play has ended, or the one under way.
  void SetCompletionHandler(Event<> completionHandler) { _completionHandler = std::move(completionHandler); }
  void RemoveCompletionHandler() { _completionHandler = {}; }

  void Play(const Ref<AudioSource>& audioSource) override;
  /// Ends the sound and drops the completion handler.
  void Stop() override;
  /// Ends the sound and runs the completion handler at once.
  void Skip();
  void Pause() override;
  void Resume() override;
  /// From `Play` until it completes, is stopped or skipped; never for a one-shot.
  bool isPlaying() const override;

 protected:
  /// Whether the player has this kind of sound switched on.
  virtual bool canPlay() const = 0;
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

class SFXAudioEvent final : public SFXOrVOXAudioEvent {
 public:
  FloatReference volumeOverride = 1, pitchOverride = 1;

 private:
  bool canPlay() const override;
  float volumeController() const override { return volumeOverride; }
  float pitchController() const override { return pitchOverride; }
};

/// The effect of that name in the app's content; everybody gets the same one. A name that isn't
/// there is an error in the log.
Ref<SFXAudioEvent> FindEffect(const std::string& name);

/// Somebody speaks. With voices switched off it plays silently, since games wait for its end.
class VOXAudioEvent : public SFXOrVOXAudioEvent {
 private:
  bool canPlay() const override { return true; }
  float volumeController() const override;
};

/// A voice whose clips are found while the app runs.
class RuntimeVOXAudioEvent : public VOXAudioEvent {
 public:
  void SetAudioClip(const Ref<AudioClip>& audioClip) { clips = {audioClip}; }
  void SetAudioClips(AudioClips audioClips) { clips = std::move(audioClips); }
  void ClearAudioClips() { clips.clear(); }
};

}  // namespace Zelmor
