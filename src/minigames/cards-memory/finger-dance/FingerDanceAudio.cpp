#include "minigames/cards-memory/finger-dance/FingerDanceAudio.h"

#include <algorithm>

#include "app-frame/audio/AudioChannel.h"
#include "minigames/cards-memory/finger-dance/Sequence.h"
#include "minigames/cards-memory/finger-dance/SequenceElementGroup.h"

namespace Tandrel::FingerDance {

static const AssetOf<SFXAudioEvent> echo("Lantern echo", [](SFXAudioEvent& echo) {
  echo.playStrategy = PlayStrategy::OneShot;
});

Routine FingerDanceAudio::Sing(Sequence sequence, std::vector<Ref<SequenceElementGroup>> groups,
                               bool shines) {
  constexpr float leadInSeconds = .5f, breathSeconds = .25f;
  co_await While(
      [groups] { return std::ranges::any_of(groups, [](auto& group) { return group->isMoving(); }); });
  for (int position = 0; position < sequence.count(); ++position) {
    co_await Seconds(position == 0 ? leadInSeconds : breathSeconds);
    for (const auto& group : groups) group->GetSequenceElement(sequence[position]).Play(shines);
    const SequenceElement& element = groups.front()->GetSequenceElement(sequence[position]);
    AudioChannel::Play(runtimeVOX(), element.GetAudio());
    onEntrySung();
    co_await Seconds(element.glowDuration());
  }
}

void FingerDanceAudio::Echo(const SequenceElement& element) {
  echo->clips = {element.GetAudio()};
  AudioChannel::Play(Ref<SFXAudioEvent>(echo));
}

}  // namespace Tandrel::FingerDance
