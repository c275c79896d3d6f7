#include "minigames/cards-memory/finger-dance/FingerDanceAudio.h"

#include "app-frame/audio/AudioChannel.h"
#include "minigames/cards-memory/finger-dance/SequenceElement.h"

namespace Tandrel::FingerDance {

static const AssetOf<SFXAudioEvent> echo("Lantern echo", [](SFXAudioEvent& echo) {
  echo.playStrategy = PlayStrategy::OneShot;
});

void FingerDanceAudio::Sing(const SequenceElement& element) {
  AudioChannel::Play(runtimeVOX(), element.GetAudio());
}

void FingerDanceAudio::Echo(const SequenceElement& element) {
  echo->clips = {element.GetAudio()};
  AudioChannel::Play(Ref<SFXAudioEvent>(echo));
}

}  // namespace Tandrel::FingerDance
