#include "minigames/cards-memory/grumpy-moles/ZiduZezudorGameLogic.h"

#include "app-frame/audio/AudioChannel.h"
#include "engine/drawing/View.h"
#include "minigame/models/MinigameComplexity.h"

namespace Tandrel::ZiduZezudor {

constexpr float crazyCameraSize = 8.5f, secondsBetweenFireworks = .25f;
constexpr int crazyBurrowCount = 12;

void ZiduZezudorGameLogic::OnEnableModule() {
  Listen(_adaptiveness->onAdaptivenessValueChanged, &ZiduZezudorGameLogic::OnAdaptivenessValueChanged);
  Listen(_hotStreak->onStreakActive, &ZiduZezudorGameLogic::OnStreakActive);
  Listen(_club->onHit, &ZiduZezudorGameLogic::OnClubHit);
}

void ZiduZezudorGameLogic::SetupGame(int complexityIndex) {
  _moles.clear();
  _targets->DespawnAll();
  _burrows->Despawn();
  OnAdaptivenessValueChanged(_adaptiveness->adaptiveness());
  if (complexityIndex == MinigameComplexity::Crazy) {
    _data->renderCamera->size = crazyCameraSize;
    return _burrows->Spawn(_screenPoints->onScreen->Generate(crazyBurrowCount));
  }
  const ZiduZezudorBurrowGridConfig& grid =
      complexityIndex == MinigameComplexity::Tricky ? _data->trickyBurrowConfig : _data->funBurrowConfig;
  _burrows->Spawn(grid.Points());
  ResizeCamera(grid);
}

void ZiduZezudorGameLogic::ResizeCamera(const ZiduZezudorBurrowGridConfig& gridConfig) {
  const Vec2 content = gridConfig.contentSize(), shown = View::Current().size();
  _data->renderCamera->size *= std::max(content.x / shown.x, content.y / shown.y);
}

void ZiduZezudorGameLogic::OnAdaptivenessValueChanged(float value) {
  _curMoleSpawnRate = _data->spawnRateBaseSeconds - _data->spawnRateSpeedFactor * value;
  _data->AdjustPopInPopOutDuration(value);
}

void ZiduZezudorGameLogic::StartSpawningRoutine() {
  StopSpawningRoutine();
  _spawningRoutine = StartRoutine(SpawningRoutine());
}

void ZiduZezudorGameLogic::StopSpawningRoutine() { StopRoutine(_spawningRoutine); }

Routine ZiduZezudorGameLogic::SpawningRoutine() {
  co_await NextFrame();
  while (true) {
    if (const Ref<ZiduZezudorBurrow> burrow = _burrows->GetVacantBurrow()) SpawnMole(*burrow);
    co_await Seconds(_curMoleSpawnRate);
  }
}

Ref<ZiduZezudorMole> ZiduZezudorGameLogic::SpawnMole(ZiduZezudorBurrow& burrow) {
  // Who leaves happy moles alone needs no help.
  const auto isAngry = [](const Ref<ZiduZezudorMole>& mole) { return mole->isAngry(); };
  if (std::ranges::none_of(_moles, isAngry)) _inputStruggleDetector->Resetup();
  const Ref<ZiduZezudorMole> mole = _targets->Spawn()->Get<ZiduZezudorMole>();
  _moles.push_back(mole);
  const auto rustle = [this] { AudioChannel::Play(_audio->burrowMovement); };
  mole->onPopOut += {this, rustle};
  mole->onPopIn += {this, rustle};
  mole->onPoked += {this, rustle};
  mole->onPoked += {this, [=, this] { onMolePoked(*mole); }};
  mole->onHit += {this, [=, this] { _vfxPlayer->CorrectEvent(mole->object().position()); }};
  mole->onDespawn += {this, &ZiduZezudorGameLogic::OnMoleDespawn};
  burrow.Spawn(*mole);
  return mole;
}

// If the club reaches two moles, the one nearer to the hit point is struck.
void ZiduZezudorGameLogic::OnClubHit(const ClubHitResult& hitResult) {
  const auto distance = [&](const SceneObject& hit) { return Length(hit.position() - hitResult.hitPoint); };
  Ref<ZiduZezudorMole> struck;
  for (const Ref<SceneObject>& hit : hitResult.hits) {
    const Ref<ZiduZezudorMole> mole = hit->Get<ZiduZezudorMole>();
    if (mole && (!struck || distance(*hit) < distance(struck->object()))) struck = mole;
  }
  if (!struck) return AudioChannel::Play(_audio->clubHitGround);
  struck->Hit();
  if (struck->isAngry()) {
    CorrectTargetHit();
  } else {
    IncorrectTargetHit();
  }
}

void ZiduZezudorGameLogic::CorrectTargetHit() {
  AudioChannel::Play(_audio->clubHitAngryMole);
  _adaptivenessDriver->CorrectEvent();
  _correctness->CorrectEvent();
  _scorer->CorrectEvent();
  _hotStreak->IncreaseStreak();
  onCorrectTarget();
}

void ZiduZezudorGameLogic::IncorrectTargetHit() {
  AudioChannel::Play(_audio->clubHitHappyMole);
  CountError();
  onErrorTarget();
}

void ZiduZezudorGameLogic::CountError() {
  _adaptivenessDriver->ErrorEvent();
  _correctness->ErrorEvent();
  _scorer->ErrorEvent();
  _hotStreak->EndStreak();
}

void ZiduZezudorGameLogic::OnMoleDespawn(ZiduZezudorMole& mole) {
  if (mole.isAngry() && mole.isAlive()) CountError();
  _targets->Despawn(mole.Get<GameTarget>());
  std::erase(_moles, Ref(&mole));
}

void ZiduZezudorGameLogic::OnStreakActive() {
  AudioChannel::Play(_audio->streak, 1);
  if (_timer) _timer->Increase(_hotStreak->timeSinceLastHitSeconds() * _data->hotStreakMultiplier);
}

void ZiduZezudorGameLogic::StartEndingSequenceRoutine(Event<> onComplete) {
  StopSpawningRoutine();
  StartRoutine(EndingSequenceRoutine(std::move(onComplete)));
}

Routine ZiduZezudorGameLogic::EndingSequenceRoutine(Event<> onComplete) {
  for (const Ref<ZiduZezudorMole>& mole : _moles) mole->PopIn();
  co_await While([this] { return !_moles.empty(); });
  for (const Ref<ZiduZezudorBurrow>& burrow : _burrows->burrows()) {
    const Ref<ZiduZezudorMole> mole = SpawnMole(*burrow);
    mole->shouldStayUp = true;
    mole->CheerUp();
  }
  for (const Ref<Firework>& firework : std::vector(_data->fireworks)) {
    firework->Play();
    AudioChannel::Play(_audio->firework);
    co_await Seconds(secondsBetweenFireworks);
  }
  co_await While([] { return AudioChannel::GetVOXAudioSource()->isPlaying(); });
  co_await AudioChannel::Say(_audio->gameEnd);
  onComplete();
}

}  // namespace Tandrel::ZiduZezudor
