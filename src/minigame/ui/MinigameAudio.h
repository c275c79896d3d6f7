#pragma once

#include "app-frame/audio/AudioEvent.h"
#include "minigame/framework/MinigameModule.h"

namespace Tandrel {

/// A game's handle on music, effects and voices; all of them end with the game. A game names its own sounds
/// in a class derived from it.
class MinigameAudio : public MinigameModule {
 public:
  /// Speaks what is chosen while the game runs, such as the word that is asked for.
  Ref<RuntimeVOXAudioEvent> runtimeVOX() const;
  /// Speaks the clips one after another on a source of their own, so that no other voice cuts them off.
  /// Returns how many seconds that takes. A pause holds them; the help screen and the game's exit end them.
  float SayAside(AudioClips clips);
  void StopAside();
  /// Says a hint, unless another voice is speaking.
  void SayIfQuiet(const Ref<VOXAudioEvent>& voice);

  void SetPauseBGM(bool value = true);
  void SetPauseVOX(bool value = true);
  /// Pauses music and voices; effects play on.
  void SetPauseAll(bool value = true);
  void StopBGM();
  void StopSFX();
  void StopVOX();
  void StopAll();

 protected:
  static constexpr int asideLayer = 1;

  void OnDisableModule() override { StopAll(); }
};

/// The effect of that name in the app's content, as music for a `BGMPlayer`.
Ref<BGMAudioEvent> FindMusic(const std::string& name);

}  // namespace Tandrel
