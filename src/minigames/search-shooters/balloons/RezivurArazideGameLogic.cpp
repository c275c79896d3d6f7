#include "minigames/search-shooters/balloons/RezivurArazideGameLogic.h"

#include <array>

#include "app-frame/audio/AudioChannel.h"
#include "engine/core/MoveTowards.h"
#include "engine/core/Time.h"

namespace Tandrel::RezivurArazide {

static constexpr float wayInView = 17;  // how far a balloon flies until its word leaves the screen
static constexpr Color balloonColors[] = {0xF0803C_rgb, 0x4A9BD8_rgb, 0x4FB06A_rgb, 0x8C6BC8_rgb,
                                          0xEE6F9A_rgb};

/// Whether both points are seen within the width of a balloon of each other.
static bool AreSeenNear(const View& view, Vec3 one, Vec3 other) {
  const std::optional<Vec2> oneSeen = view.Flatten(one), otherSeen = view.Flatten(other);
  return oneSeen && otherSeen && Length(*oneSeen - *otherSeen) < 2.8f;
}

void RezivurArazideMinigameData::UpdateConveyorsSpeedFactor(float value) {
  targetConveyor->LerpSpeedFactorValue(value);
  for (const Ref<ConveyorLayer>& clouds : cloudsConveyors) clouds->LerpSpeedFactorValue(value);
  for (const Ref<ConveyorLayer>& hills : hillsConveyors) hills->LerpSpeedFactorValue(value);
}

void RezivurArazideGameLogic::OnEnableModule() {
  targetConveyors = {_data->targetConveyor};
  ConveyorGameLogic::OnEnableModule();
  Listen(_adaptiveness->onAdaptivenessValueChanged, &RezivurArazideGameLogic::OnAdaptivenessValueChanged);
  Listen(onDiskExecute, [this] { SetAiming(true); });
  Listen(diskUI->onCutOff, [this] { SetAiming(false); });
  Listen(onFumble, [this] { SetAiming(false); });
  Listen(onDiskUp, [this] {
    AudioChannel::Play(_audio->missileShoot);
    SetAiming(false);
  });
  Listen(_flow->onInterrupted, [this](bool isInterrupted) {
    isInterrupted ? _audio->flightAmbience->Pause() : _audio->flightAmbience->Resume();
  });
}

void RezivurArazideGameLogic::InitializeGame() {
  SetAiming(false);
  AudioChannel::Play(_audio->flightAmbience, RezivurArazideAudio::ambienceLayer);
  SetActiveClouds(false);
}

void RezivurArazideGameLogic::SetupGame() {
  SetActiveClouds(_complexity->index() == MinigameComplexity::Crazy);
  OnAdaptivenessValueChanged();
}

void RezivurArazideGameLogic::SetActiveClouds(bool value) {
  for (const Ref<ConveyorLayer>& clouds : _data->cloudsConveyors) clouds->SetActive(value);
}

void RezivurArazideGameLogic::OnAdaptivenessValueChanged() {
  _audio->UpdateFlightAmbience(_adaptiveness->adaptiveness());
  _data->UpdateConveyorsSpeedFactor(planeSpeed());
}

float RezivurArazideGameLogic::planeSpeed() const {
  return _complexity->SpeedAtMost(_data->topSpeedAtFun, _data->planeSpeed.value());
}

void RezivurArazideGameLogic::SetAiming(bool value) {
  SetBalloonsComing(value);
  _data->cockpitView->isUpdateRotation = value;
  _data->cockpitView->SetViewPoint(diskUI->orientation());
}

// On its own clock the conveyor would wait a whole interval after each hold, and another for each balloon
// whose turn comes while it is still under way.
void RezivurArazideGameLogic::OnPhysicsStep() {
  if (_areBalloonsComing && Time::now() >= _nextLaunchTime) _data->targetConveyor->SpawnObject();
}

void RezivurArazideGameLogic::OnTargetConveyorObjectSetup(const Ref<ConveyorObject>& rider) {
  const auto [start, end] = NextPath();
  rider->startPoint = start;
  rider->endPoint = end;
  _lastLaunched = rider->Get<Balloon>();
  _lastLaunched->color(balloonColors[_launchCount++ % std::size(balloonColors)]);
  _nextLaunchTime = Time::now() + _data->launchInterval / planeSpeed();
}

// Random ways often keep one balloon behind another all along, so the clearest of a few is taken.
RezivurArazideGameLogic::Path RezivurArazideGameLogic::NextPath() {
  if (_complexity->index() < MinigameComplexity::Tricky) return _quadrantPoints->GetNextPath();
  std::array<Path, 6> drawn;
  for (Path& path : drawn) path = _quadrantPoints->GetFullRandomPath();
  return std::ranges::min(drawn, {}, [this](const Path& path) { return CrowdingOn(path); });
}

int RezivurArazideGameLogic::CrowdingOn(const Path& path) const {
  const View view = View::Current();
  int crowding = 0;
  for (const Ref<GameTarget>& other : targets->allTargets()) {
    if (!other->isActiveAndEnabled()) continue;
    const Vec3 place = other->object().position(), end = other->Get<ConveyorObject>()->endPoint;
    for (float flown = 0; flown < wayInView; flown += 2) {
      crowding += AreSeenNear(view, MoveTowards(path.startPoint, path.endPoint, flown),
                              MoveTowards(place, end, flown));
    }
  }
  return crowding;
}

bool RezivurArazideGameLogic::IsCloseMiss(Vec3 hitPoint) const {
  return std::ranges::any_of(targets->targets(), [&](const Ref<GameTarget>& right) {
    return right->isActiveAndEnabled() && AreSeenNear(View::Current(), right->object().position(), hitPoint);
  });
}

void RezivurArazideGameLogic::OnBulletHit(const BulletHitResult& result) {
  if (!result.hits.empty()) AudioChannel::Play(_audio->missileHit);
  Judge(result.hits, result.impactPoint);

  const Ref<Balloon> balloon = As<Balloon>(hitTarget());
  if (!balloon) return;
  if (balloon->isRightTarget) {
    TakeOffConveyor(balloon);
    onCaught(balloon);
  } else {
    balloon->Giggle();
    AudioChannel::Play(FindEffect("aiming-giggle"));
  }
}

}  // namespace Tandrel::RezivurArazide
