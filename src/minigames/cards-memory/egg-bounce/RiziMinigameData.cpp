#include "minigames/cards-memory/egg-bounce/RiziMinigameData.h"

#include "engine/core/Time.h"
#include "foundation/tools/Lerp.h"
#include "minigame/framework/spawning/Spawner.h"
#include "minigames/cards-memory/egg-bounce/RiziEgg.h"
#include "minigames/cards-memory/egg-bounce/RiziLevel.h"
#include "minigames/cards-memory/egg-bounce/RiziPaddle.h"

namespace Tandrel::Rizi {

bool RiziMinigameData::areAllEggsInactive() const {
  return std::ranges::none_of(eggs, [](const Ref<RiziEgg>& egg) { return egg->isMoving(); });
}

bool RiziMinigameData::shouldTriggerMediumKey() const {
  return bounceCount > mediumAffirmationBounceCount && bounceCount < highAffirmationBounceCount;
}

void RiziMinigameData::GenerateEggs() {
  for (const Vec2 place : level->eggSpawnPoints()) {
    const Ref<RiziEgg> egg = eggs.emplace_back(eggSpawner->Spawn<RiziEgg>());
    egg->object().SetParent(*level->eggGroup(), false);
    egg->object().localPosition(place);
    egg->object().localAngles({});
    egg->shouldMove = true;
    SetEggMovementRestrictions(*egg);
  }
  UpdateEggs();
}

void RiziMinigameData::SetEggMovementRestrictions(RiziEgg& egg) { egg.alternateMovementRestrictions = false; }

void RiziMinigameData::ClearEggs() {
  for (const Ref<RiziEgg>& egg : std::exchange(eggs, {})) eggSpawner->Despawn(egg);
}

void RiziMinigameData::UpdateEggs() {
  for (const Ref<RiziEgg>& egg : eggs) {
    egg->SetSpeed(_eggSpeed);
    egg->SetSize(_eggSize);
  }
}

void RiziMinigameData::IncreaseEggSpeed() {
  ChangeEggSpeed(eggData.initialSpeed * eggData.speedIncreaseFactor);
}

void RiziMinigameData::DecreaseEggSpeed() {
  if (_easingIntoEggSpeed && _easingIntoEggSpeed->isRunning()) {
    StopRoutine(_easingIntoEggSpeed);  // it would undo the decrease
    _eggSpeed = _speedBeforeLaunch;
  }
  ChangeEggSpeed((eggData.initialSpeed - _eggSpeed) * eggData.speedDecreaseFactor * currentResetModifier);
}

void RiziMinigameData::ChangeEggSpeed(float by) {
  _eggSpeed = std::clamp<float>(_eggSpeed + by, eggData.initialSpeed, eggData.maxSpeed);
  UpdateEggs();
}

void RiziMinigameData::GraduallySetEggSpeed() {
  StopRoutine(_easingIntoEggSpeed);
  _speedBeforeLaunch = _eggSpeed;
  _easingIntoEggSpeed = StartRoutine(EaseIntoEggSpeed(_eggSpeed));
}

Routine RiziMinigameData::EaseIntoEggSpeed(float target) {
  const double start = Time::now();
  for (float progress = 0; progress < 1;) {
    progress = float(Time::now() - start) * .5f;
    _eggSpeed = Lerp(eggData.initialSpeed, target, progress);
    UpdateEggs();
    co_await NextFrame();
  }
}

void RiziMinigameData::DecreaseEggSize() {
  _eggSize = std::clamp(_eggSize - eggData.sizeDecreaseValue, eggData.minSize, 1.f);
  UpdateEggs();
}

void RiziMinigameData::IncreaseEggSize() {
  _eggSize += eggData.sizeIncreaseValue * currentResetModifier;
  _eggSize = std::clamp(_eggSize, eggData.minSize, eggData.maxSize);
}

void RiziMinigameData::ResetEggSize() { _eggSize = Lerp(_eggSize, eggData.startSize, currentResetModifier); }

void RiziMinigameData::DecreasePaddleLength() {
  ChangePaddleLength(-paddleData.lengthDecreaseValue * Time::delta());
}

void RiziMinigameData::ChangePaddleLength(float by) {
  for (const Ref<RiziPaddle>& paddle : paddles) {
    paddle->paddleLength = std::clamp(paddle->paddleLength + by, paddleData.minLength, paddleData.maxLength);
  }
}

void RiziMinigameData::ResetPaddleSize() {
  for (const Ref<RiziPaddle>& paddle : paddles) {
    paddle->paddleLength = Lerp(paddle->paddleLength, paddleData.initialLength, currentResetModifier);
  }
}

void RiziMinigameData::PerformanceBasedReset() {
  if (round >= int(RoundResetModifiers.size())) return;
  const float performance = InverseLerp(roundHitsMin, roundHitsMax, bounceCount);
  currentResetModifier = 1 - RoundResetModifiers.at(round) * performance;
}

void RiziMinigameData::UpdateLevelCaveColor(int score) {
  level->caveColor()->SetCaveColor(score / scoreAtEndOfGradient);
}

}  // namespace Tandrel::Rizi
