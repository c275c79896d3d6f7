#include "minigames/search-shooters/rezivurarazide/RezivurArazideGameLogic.h"

#include "app-frame/audio/AudioChannel.h"
#include "engine/core/Time.h"
#include "foundation/collections/ListExtensions.h"

namespace Tandrel::RezivurArazide {

static constexpr float closeMissRadius = 3;  // as it is seen on the screen
static constexpr Color balloonColors[] = {0xF0803C_rgb, 0x4A9BD8_rgb, 0x4FB06A_rgb, 0x8C6BC8_rgb,
                                          0xEE6F9A_rgb};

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
  Listen(onDiskUp, [this] {
    AudioChannel::Play(_audio->missileShoot);
    SetAiming(false);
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
  _data->UpdateConveyorsSpeedFactor(_data->planeSpeed.value());
}

void RezivurArazideGameLogic::SetAiming(bool value) {
  SetBalloonsComing(value);
  _data->cockpitView->isUpdateRotation = value;
  _data->cockpitView->SetViewPoint(diskUI->orientation());
}

// After its first balloon the conveyor waits a whole interval each time, and the hold would seem to do
// nothing.
void RezivurArazideGameLogic::SetBalloonsComing(bool value) {
  ConveyorLayer& conveyor = *_data->targetConveyor;
  conveyor.isCanSpawn = value;
  if (value && _launchCount > 0 && Time::now() >= _nextLaunchTime) conveyor.SpawnObject();
}

void RezivurArazideGameLogic::OnTargetConveyorObjectSetup(const Ref<ConveyorObject>& rider) {
  const auto [start, end] = NextPath();
  rider->startPoint = start;
  rider->endPoint = end;
  _lastLaunched = rider->Get<Balloon>();
  _lastLaunched->color(balloonColors[_launchCount++ % std::size(balloonColors)]);
  _nextLaunchTime = Time::now() + _data->targetConveyor->minSpawnInterval / _data->planeSpeed.value();
}

// A balloon that began where one of the last two did would stay hidden behind it.
MinigameQuadrantPoints::Path RezivurArazideGameLogic::NextPath() {
  if (_complexity->index() < MinigameComplexity::Tricky) return _quadrantPoints->GetNextPath();
  MinigameQuadrantPoints::Path path;
  do {
    path = _quadrantPoints->GetFullRandomPath();
  } while (Contains(_latestStarts, path.startPoint));
  _latestStarts.push_back(path.startPoint);
  if (_latestStarts.size() > 2) TakeFirst(_latestStarts);
  return path;
}

bool RezivurArazideGameLogic::IsCloseMiss(Vec3 hitPoint) const {
  const View view = View::Current();
  const std::optional<Vec2> missed = view.Flatten(hitPoint);
  return missed && std::ranges::any_of(targets->targets(), [&](const Ref<GameTarget>& right) {
           const std::optional<Vec2> seen = view.Flatten(right->object().position());
           return right->isActiveAndEnabled() && seen && Length(*seen - *missed) < closeMissRadius;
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
