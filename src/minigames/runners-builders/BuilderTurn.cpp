#include "minigames/runners-builders/BuilderTurn.h"

#include "app-frame/audio/AudioChannel.h"

namespace Tandrel {

bool BuilderTurn::isOpen() const {
  const bool isPlayed = _flow->roundStart->isCurrent() || _flow->onBoardingStart->isCurrent();
  // A narrated game keeps its tasks from the lifecycle.
  const bool isAsked = _lifecycle->hasTaskStarted() || _info->type == MinigameType::NarrativeMinigame;
  return isPlayed && isAsked && !AudioChannel::GetVOXAudioSource()->isPlaying();
}

}  // namespace Tandrel
