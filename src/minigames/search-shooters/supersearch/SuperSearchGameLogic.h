#pragma once

#include "minigame/framework/spawning/MinigamePoints.h"
#include "minigame/models/MinigameLifecycle.h"
#include "minigame/ui/actors/Spyglass.h"
#include "minigames/search-shooters/aiming/AimingGameLogic.h"
#include "minigames/search-shooters/supersearch/SuperSearchAudio.h"

namespace Tandrel::SuperSearch {

/// How large and how faint the pictures are, and when the help comes.
struct SuperSearchMinigameData {
  float targetScaleMax = 1.75f, targetScaleMin = 1.15f;
  float targetFadeDelay = 10;                             ///< Seconds from showing the pictures to the help.
  float targetFadeSpeed = .3f, targetAppearSpeed = .05f;  ///< Opacity per second.
  float targetOpacityClampMin = .85f, targetOpacityClampMax = 1;
};

/// Scatters a round's pictures over the sky, the larger the fainter, and judges each search. For a child who
/// takes long, the decoys go out one by one.
class SuperSearchGameLogic : public Aiming::AimingGameLogic {
 public:
  struct ScaleRange {
    float min, max, weight;
  };

  SuperSearchMinigameData data;

  /// The pictures stay hidden until `ShowTargets`.
  virtual void SetupRound(const RoundElements& roundElements);

  /// Showing them starts the wait for the help anew; hiding them stops the help.
  void ShowTargets(bool value);

  /// The help: after its delay the right picture grows solid, and the decoys go out. Once the last has gone,
  /// the answer counts as shown.
  void StartShowRightTarget();
  void StopShowRightTarget();

  float CalculateOpacityForScale(float scale) const;

  /// One of three bands for each of so many pictures, shared out by weight.
  std::vector<ScaleRange> CreateScaleRanges(size_t count) const;

 private:
  void OnEnableModule() override;
  void OnSpyglassTargetFound(const SpyglassHit& hit) { Judge(hit.hits, hit.searchPoint); }
  void SetTargetScaleAndPosition();
  Routine FadeDecoys();
  Routine AppearTargets();

  Needs<MinigameScreenPoints> _screenPoints{*this};
  Needs<MinigameSpyglass> _spyglass{*this};
  Needs<MinigameLifecycle> _lifecycle{*this};
  Needs<SuperSearchAudio> _audio{*this};
  RoutineHandle _fadeDecoysRoutine, _appearTargetsRoutine;
};

/// The pictures are the characters of the round's sounds, and the right one begins the round's word.
class SoundSearchMinigameLogic : public SuperSearchGameLogic {
 public:
  /// The word's first sound joins a round that lacks it.
  void SetupRound(const RoundElements& roundElements) override;
};

}  // namespace Tandrel::SuperSearch
