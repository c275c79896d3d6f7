#include "app-frame/audio/GlobalSFXGameEventListener.h"

#include "app-frame/audio/AudioChannel.h"

namespace Tandrel {

void GlobalSFXGameEventListener::OnEnabled() {
  for (const auto& [gameEvent, effect] : effects) {
    Listen(gameEvent->onRaise, [effect] { AudioChannel::Play(effect); });
  }
}

}  // namespace Tandrel
