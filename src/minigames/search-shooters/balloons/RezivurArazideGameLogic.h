#pragma once

#include "minigame/framework/LerpVariables.h"
#include "minigame/framework/spawning/MinigamePoints.h"
#include "minigame/models/MinigameAdaptiveness.h"
#include "minigame/models/MinigameComplexity.h"
#include "minigame/ui/SoundSets.h"
#include "minigames/search-shooters/balloons/Balloon.h"
#include "minigames/search-shooters/balloons/CockpitView.h"
#include "progress/MinigameVariables.h"

namespace Tandrel::RezivurArazide {

/// What the scene has that moves with the plane. The plane flies faster as the child gets better.
struct RezivurArazideMinigameData : MinigameModule {
  Ref<CockpitView> cockpitView;
  FloatLerp planeSpeed{1, 1.7f, MinigameVariables::gamingAdaptiveness};
  float topSpeedAtFun = 1.25f;  ///< On the first level the plane flies no faster, for a slow child.
  float launchInterval = 2;     ///< Seconds between two balloons, at a speed of 1.
  Ref<ConveyorLayer> targetConveyor;
  std::vector<Ref<ConveyorLayer>> cloudsConveyors, hillsConveyors;

  void UpdateConveyorsSpeedFactor(float value);
};

/// While the disk is held, the round's balloons come towards the plane, over and over, until a bubble catches
/// the right one. From Tricky on they take any way; at Crazy clouds drift between them.
class RezivurArazideGameLogic : public Aiming::ConveyorGameLogic {
 public:
  Event<Ref<Balloon>> onCaught;  ///< The right one. It has left the conveyor, for the listener to despawn.

  void InitializeGame();
  void SetupGame();

  /// Lets one balloon after another set off, or no further one.
  void SetBalloonsComing(bool value) { _areBalloonsComing = value; }

  /// The balloon that was last to set off.
  const Ref<Balloon>& lastLaunched() const { return _lastLaunched; }

  /// Whether a right balloon is seen near the point, however far apart both are in depth.
  bool IsCloseMiss(Vec3 hitPoint) const override;

 private:
  using Path = MinigameQuadrantPoints::Path;

  void OnEnableModule() override;
  void OnPhysicsStep() override;
  void OnTargetConveyorObjectSetup(const Ref<ConveyorObject>& rider) override;
  void OnBulletHit(const BulletHitResult& result) override;
  void OnAdaptivenessValueChanged();
  float planeSpeed() const;
  void SetAiming(bool value);
  void SetActiveClouds(bool value);
  Path NextPath();
  /// How often a balloon that set off now on that way would be seen close to one in flight.
  int CrowdingOn(const Path& path) const;

  Needs<MinigameFlow> _flow{*this};
  Needs<MinigameAdaptiveness> _adaptiveness{*this};
  Needs<MinigameComplexity> _complexity{*this};
  Needs<MinigameQuadrantPoints> _quadrantPoints{*this};
  Needs<RezivurArazideMinigameData> _data{*this};
  Needs<RezivurArazideAudio> _audio{*this};
  Ref<Balloon> _lastLaunched;
  double _nextLaunchTime = 0;
  size_t _launchCount = 0;
  bool _areBalloonsComing = false;
};

}  // namespace Tandrel::RezivurArazide
