#include "minigames/cards-memory/egg-bounce/RiziGameLogic.h"

#include "app-frame/audio/AudioChannel.h"
#include "engine/core/Time.h"
#include "minigame/ui/actors/FireworksController.h"
#include "minigames/cards-memory/egg-bounce/RiziEgg.h"
#include "minigames/cards-memory/egg-bounce/RiziLevel.h"
#include "minigames/cards-memory/egg-bounce/RiziPaddle.h"

namespace Tandrel::Rizi {

void RiziGameLogic::OnEnableModule() {
  for (const auto& [side, disk] : _diskUI->orientationLookup) {
    disk->GetOrAttach<CanvasGroup>();
    const auto letGo = [=, this](Pointer& finger) { OnDiskUIUp(finger, *disk, PaddleOn(side)); };
    Listen(disk->onDown, [=, this](Pointer& finger) { OnDiskUIDown(finger, *disk, PaddleOn(side)); });
    Listen(disk->onUp, letGo);
    Listen(disk->onCutOff, letGo);
  }
  Listen(_flow->onInterrupted, [this](bool isInterrupted) {
    if (isInterrupted && _isEggLaunched) HoldEggs(true);
  });
}

// Keeps each disk at its paddle's handle, so that the next press starts there on any shape of screen.
void RiziGameLogic::OnLateFrame() {
  for (const auto& [side, disk] : _diskUI->orientationLookup) {
    disk->object().position(PaddleOn(side).greenDisk()->position());
  }
}

RiziPaddle& RiziGameLogic::PaddleOn(InputOrientation side) const {
  return *(side == InputOrientation::Left ? data->paddles.front() : data->paddles.back());
}

std::vector<Ref<DiskUI>> RiziGameLogic::freeDisks() const {
  std::vector<Ref<DiskUI>> free = _diskUI->disks();
  std::erase_if(free, [](const Ref<DiskUI>& disk) { return bool(disk->pointer()); });
  return free;
}

void RiziGameLogic::SetupGame() {
  for (const Ref<RiziPaddle>& paddle : data->paddles) paddle->WakeUp();
  const bool isTutorial = !data->isOnboardingFinished;
  data->level->SetupLevel(isTutorial ? MinigameComplexity::Fun : _complexity->index(), isTutorial);
  data->round = 0;
  data->ResetEggSize();
  data->ResetPaddleSize();
}

void RiziGameLogic::SetupRound() {
  EndRound();
  ++data->round;
  data->bounceCount = 0;
  data->ResetPaddleSize();
  data->GenerateEggs();
  OnEggsSpawn();
}

void RiziGameLogic::EndRound() {
  _isEggLaunched = _areEggsHeld = false;
  StopAdaptivity();
  data->ClearEggs();
}

void RiziGameLogic::PauseEggs(bool isPaused) {
  for (const Ref<RiziEgg>& egg : data->eggs) egg->PauseMovement(isPaused);
}

void RiziGameLogic::OnDiskUIDown(Pointer& finger, DiskUI& disk, RiziPaddle& paddle) {
  paddle.Move(finger);
  disk.Get<CanvasGroup>()->alpha = .001f;  // nobody sees it, but the next finger still reaches it
  if (isWaitingForPress() && OnDiskDownStartGameExtraCondition()) {
    if (_areEggsHeld) {
      HoldEggs(false);
    } else {
      LaunchEgg();
    }
  }
  onDiskDown(finger);
}

void RiziGameLogic::OnDiskUIUp(Pointer& finger, DiskUI& disk, RiziPaddle& paddle) {
  paddle.Reset();
  disk.Get<CanvasGroup>()->alpha = 1;
  onDiskUp(finger);
}

void RiziGameLogic::LaunchEgg() {
  AudioChannel::Play(_audio->launch);
  data->eggs.front()->StartMovement();
  _isEggLaunched = true;
  StartAdaptivity();
  data->GraduallySetEggSpeed();
}

void RiziGameLogic::HoldEggs(bool value) {
  _areEggsHeld = value;
  PauseEggs(value);
  if (value) return StopAdaptivity();
  StartAdaptivity();
}

void RiziGameLogic::StartAdaptivity() {
  if (!data->isOnboardingFinished || !_isEggLaunched) return;
  StopAdaptivity();
  using Data = RiziMinigameData;
  _adaptivity = {
      StartRoutine(AdaptivityRoutine(data->eggData.speedIncreaseFrequency, &Data::IncreaseEggSpeed)),
      StartRoutine(AdaptivityRoutine(data->eggData.sizeDecreaseFrequency, &Data::DecreaseEggSize)),
      StartRoutine(AdaptivityRoutine(data->paddleData.lengthDecreaseFrequency, &Data::DecreasePaddleLength))};
}

void RiziGameLogic::StopAdaptivity() {
  for (const RoutineHandle& routine : std::exchange(_adaptivity, {})) StopRoutine(routine);
}

Routine RiziGameLogic::AdaptivityRoutine(float frequency, void (RiziMinigameData::*onTimesUp)()) {
  for (float passed = 0;;) {
    if (passed < frequency) {
      passed += Time::delta();
    } else {
      passed -= frequency;
      ((*data).*onTimesUp)();
    }
    co_await NextFrame();
  }
}

void RiziGameLogic::OnEggsSpawn() {
  for (const Ref<RiziEgg>& egg : data->eggs) {
    egg->onPaddleHit += {this, &RiziGameLogic::OnEggHitPaddle};
    egg->onEggHit += {this, &RiziGameLogic::OnEggHitEgg};
    egg->onCaveHit += {this, &RiziGameLogic::OnEggHitCave};
    egg->onDespawn.Once({this, &RiziGameLogic::OnEggDespawn});
  }
}

void RiziGameLogic::OnEggHitPaddle() {
  AudioChannel::Play(_audio->paddleHit);
  ++data->bounceCount;
  if (data->isOnboardingFinished) {
    _hud->AddToCounter();
    ScoreAndCaveColourIncreased();
  }
  onEggPaddleHit();
}

void RiziGameLogic::OnEggHitEgg() { AudioChannel::Play(_audio->eggHit); }
void RiziGameLogic::OnEggHitCave() { AudioChannel::Play(_audio->caveHit); }

void RiziGameLogic::ScoreAndCaveColourIncreased() {
  _scorer->CorrectEvent();
  data->UpdateLevelCaveColor(_scorer->totalScore());
  _hud->SetScore(_scorer->totalScore());
}

void RiziGameLogic::OnEggDespawn(Ref<RiziEgg> egg) {
  egg->onPaddleHit -= {this, &RiziGameLogic::OnEggHitPaddle};
  egg->onEggHit -= {this, &RiziGameLogic::OnEggHitEgg};
  egg->onCaveHit -= {this, &RiziGameLogic::OnEggHitCave};
  onEggGone(*egg);
  if (!_isEggLaunched) return;
  std::erase(data->eggs, egg);
  if (data->areAllEggsInactive() && data->isOnboardingFinished) LoseLife();
}

void RiziGameLogic::LoseLife() {
  const Ref<Life> life = _lives->Get(0);
  life->count(life->count() - 1);
  _hud->SetLife(life->count());
  EndRound();
  onErrorEvent();
  CheckLives();
}

void RiziGameLogic::CheckLives() {
  if (!isAlive()) return data->fireworksController->PlayFireworks();
  data->fireworksController->PlayFireworks(1);
  data->PerformanceBasedReset();
  data->IncreaseEggSize();
  data->IncreasePaddleLength();
  data->DecreaseEggSpeed();
}

}  // namespace Tandrel::Rizi
