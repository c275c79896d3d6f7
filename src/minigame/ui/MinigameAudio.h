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
  /// Speaks these one after another beside the game's other voices, none of which cuts it off. Answers how
  /// many seconds that takes. A pause holds it; the help screen and the game's exit end it.
  float SayAside(AudioClips clips);
  void StopAside();
  /// For a hint: it is left unsaid while somebody speaks.
  void SayIfQuiet(const Ref<VOXAudioEvent>& voice);

  void SetPauseBGM(bool value = true);
  void SetPauseVOX(bool value = true);
  /// Effects play on.
  void SetPauseAll(bool value = true);
  void StopBGM();
  void StopSFX();
  void StopVOX();
  void StopAll();

 protected:
  static constexpr int asideLayer = 1;

  void OnDisableModule() override { StopAll(); }
};

}  // namespace Tandrel
