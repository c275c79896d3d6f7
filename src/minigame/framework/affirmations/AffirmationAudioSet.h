#pragma once

#include <map>

#include "app-frame/audio/AudioEvent.h"
#include "minigame/framework/affirmations/AffirmationSystem.h"

namespace Tandrel {

/// The voice lines for each `AffirmationType`. A game with a few lines of its own names `usualAffirmations`
/// as its fallback.
class AffirmationAudioSet : public Asset {
 public:
  std::map<AffirmationType, Ref<VOXAudioEvent>> lines;
  Ref<AffirmationAudioSet> fallback;

  /// Nothing when neither this set nor its fallback has a line for that type.
  std::optional<Ref<VOXAudioEvent>> TryGetValue(AffirmationType type) const;
};

/// For each type, a random one of its numbered recordings, such as "affirmations.lowkey.1" and ".2". None is
/// said twice running.
extern const AssetOf<AffirmationAudioSet> usualAffirmations;

/// Speaks affirmations from a source of its own, for a game that doesn't wait for them.
class AffirmationAudioSetPlayer : public MinigameModule {
 public:
  Ref<AffirmationAudioSet> affirmationAudioSet = usualAffirmations;

 private:
  void OnEnableModule() override;

  Needs<AffirmationSystem> _affirmationSystem{*this};
  const Ref<AudioSource> _source = GetOrAttach<AudioSource>();
};

}  // namespace Tandrel
