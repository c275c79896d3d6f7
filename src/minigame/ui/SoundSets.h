#pragma once

#include "minigame/ui/MinigameAudio.h"

// The voices and effects that some games play. Each game's scene fills its set, by `FindVoice` and
// `FindEffect`.
namespace Tandrel {

struct PickerAudio : MinigameAudio {
  Ref<SFXAudioEvent> select;
};

struct RoomTidyAudio : MinigameAudio {
  Ref<VOXAudioEvent> onboardingStart, onboardingInstruction, onboardingFirstMatch, onboardingFinish;
  Ref<VOXAudioEvent> incorrectVOX, newRoom, lastRoom;
  Ref<SFXAudioEvent> intro, spawn, selected, matched, incorrectSFX;
};

struct DorezEdovaAudio : MinigameAudio {
  Ref<VOXAudioEvent> onboardingStart, onboardingInstruction, onboardingFinish;
  Ref<SFXAudioEvent> shoot, hit;
};

/// While this module is enabled, every voice sounds as if it came over the plane's radio.
class RezivurArazideAudio : public MinigameAudio {
 public:
  /// The effects' layer for the flight ambience: any effect that shared its source would reset its pitch.
  static constexpr int ambienceLayer = 1;

  std::vector<Ref<VOXAudioEvent>> audioInstructions;
  Ref<VOXAudioEvent> holdDiskTimeout, challengesTimeout, challengesIncorrectHit, challengeGenerated,
      challengeSpawned, miss;
  Ref<SFXAudioEvent> flightAmbience, missileShoot, missileHit;
  Ref<OutputGroup> radioEffectMixerGroup = radioOutput;
  Vec2 flightAmbiencePitchRange{1, 1};  ///< The lowest and the highest pitch.

  /// Sets the pitch of the ambience's source within that range, for a value from 0 to 1.
  void UpdateFlightAmbience(float value);

 private:
  void OnEnableModule() override;
  void OnDisableModule() override;
  void RouteVoices(const Ref<OutputGroup>& group);

  Ref<OutputGroup> _prevAudioMixerGroup;
};

}  // namespace Tandrel
