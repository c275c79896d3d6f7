#pragma once

#include <map>

#include "app-frame/audio/AudioEvent.h"
#include "minigame/framework/affirmations/AffirmationSystem.h"

namespace Tandrel {

/// The words for each kind of affirmation. A game with a few words of its own names the usual set as
/// fallback.
class AffirmationAudioSet : public Asset {
 public:
  std::map<AffirmationType, Ref<VOXAudioEvent>> lines;
  Ref<AffirmationAudioSet> fallback;

  /// Nothing when neither this set nor its fallback has that kind.
  std::optional<Ref<VOXAudioEvent>> TryGetValue(AffirmationType type) const;
};

/// Says one of the recordings "affirmations.lowkey.1", ".2" and so on for each kind.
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
