#pragma once

#include "app-frame/audio/AudioEvent.h"
#include "foundation/events/GameEvent.h"

namespace Tandrel {

/// Plays an effect whenever its game event is raised.
class GlobalSFXGameEventListener : public Component {
 public:
  std::vector<std::pair<Ref<GameEvent>, Ref<SFXAudioEvent>>> effects;

 private:
  void OnEnabled() override;
};

}  // namespace Tandrel
