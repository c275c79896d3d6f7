#include "minigames/runners-builders/island-hop/VadodErorodudeAudio.h"

#include "app-frame/audio/AudioChannel.h"
#include "app-frame/audio/BGMPlayer.h"
#include "foundation/movement/AudioSourceFade.h"

namespace Tandrel::VadodErorodude {

void VadodErorodudeAudio::OnEnableModule() {
  for (const SailingSound& sound : _sailingSounds) sound.event->playStrategy = PlayStrategy::Loop;
  Listen(_flow->entry->onVisit, [this] { GetOrAttach<BGMPlayer>()->Play(FindMusic("vadod-ocean")); });
  Listen(_flow->exit->onVisit, [this] { GetOrAttach<BGMPlayer>()->Stop(); });
}

void VadodErorodudeAudio::PlaySailingSFX() {
  for (SailingSound& sound : _sailingSounds) {
    StopRoutine(sound.fade);  // the end of a fade-out would stop the new sound
    AudioChannel::Play(sound.event, sound.layer);
    sound.fade = StartRoutine(StartFade(AudioChannel::GetSFXAudioSource(sound.layer), 0, 1, .5f));
  }
}

void VadodErorodudeAudio::PauseSailingSFX() {
  for (const SailingSound& sound : _sailingSounds) sound.event->Pause();
}

void VadodErorodudeAudio::StopSailingSFX() {
  for (SailingSound& sound : _sailingSounds) {
    StopRoutine(sound.fade);
    sound.fade =
        StartRoutine(StartFade(AudioChannel::GetSFXAudioSource(sound.layer), 0, sfxFadeOutDurationSeconds,
                               Event<>{sound.event, &SFXAudioEvent::Stop}));
  }
}

}  // namespace Tandrel::VadodErorodude
