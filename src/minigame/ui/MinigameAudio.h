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
  /// many seconds that takes.
  float SayAside(AudioClips clips);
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
  void OnDisableModule() override { StopAll(); }
};

}  // namespace Tandrel
