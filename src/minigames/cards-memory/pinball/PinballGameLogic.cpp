#include "minigames/cards-memory/pinball/PinballGameLogic.h"

#include <numeric>

#include "app-frame/audio/AudioChannel.h"
#include "engine/core/Random.h"
#include "foundation/collections/ListExtensions.h"

namespace Tandrel::Pinball {

void PinballGameLogic::OnEnableModule() {
  for (const Ref<PinballWall>& wall : pinballWalls->walls) {
    Listen(wall->onWallHit, &PinballGameLogic::OnWallHit);
    Listen(wall->onWallDisable, [=, this] {
      AudioChannel::Play(audio->netTears);
      _vfxPlayer->CorrectEvent(wall->object().position());
    });
  }
  for (const Ref<PinballCup>& cup : pinballCups->cups) {
    Listen(cup->onCupGrab, &PinballGameLogic::OnCupHold);
    Listen(cup->onCupDrop, &PinballGameLogic::OnCupRelease);
    Listen(cup->onBallCatch, [=, this](PinballCupType) { OnBallCatch(*cup); });
  }
  Listen(pinballBalls->onBallSpawn, [this] { AudioChannel::Play(audio->bubble); });
  Listen(pinballBalls->onBallHit, &PinballGameLogic::OnBallHit);
  Listen(pinballBalls->onBallDespawn, &PinballGameLogic::OnBallDespawn);
}

void PinballGameLogic::GameStartSetup() {
  pinballBalls->SetupBallCount();
  obscuredBand->SetActive(_complexity->index() > MinigameComplexity::Fun);
  pinballWalls->SetupWalls();
}

void PinballGameLogic::SetupRound(const RoundElements&) {
  pinballBalls->hasBallHitFloor = false;
  pinballWalls->EnableWalls();
}

void PinballGameLogic::Stop() {
  pinballCups->SetEnabled(false);
  pinballBalls->DespawnBalls();
}

void PinballGameLogic::SetHUDButtonsInteractable(bool value) {
  _hudUI->SetPromptButtonInteractable(value);
  _hudUI->SetHelpButtonInteractable(value);
}

void PinballGameLogic::OnCupHold(PinballCupType cupType) {
  AudioChannel::Play(audio->grab);
  _inputStruggleDetector->HoldForInput();
  onCupGrab(cupType);
  SetHUDButtonsInteractable(pinballBalls->isBallLaunched());
  if (pinballBalls->isBallLaunched()) return;
  _pinsHit = 0;
  pinballBalls->SpawnBalls({this, [this] { SetHUDButtonsInteractable(true); }});
}

void PinballGameLogic::OnCupRelease(PinballCupType cupType) {
  _inputStruggleDetector->Restart();
  onCupDrop(cupType);
}

void PinballGameLogic::OnBallCatch(PinballCup& cup) {
  Stop();
  SetHUDButtonsInteractable(false);
  const bool isRight = Judge(cup.cupType);
  cup.crab->ShowCatch(isRight);
  const auto necklace = std::ranges::find_if(necklaces, [](const auto& each) { return !each->isFull(); });
  if (isRight && necklace != necklaces.end()) (*necklace)->Thread(cup.crab->object().position() + Vec3(0, 1));
  AudioChannel::Play(isRight ? audio->correctAnswer : audio->wrongAnswer);
  if (isRight) {
    onCorrectTarget();
  } else {
    onErrorTarget();
  }
}

void PinballGameLogic::OnBallHit() { AudioChannel::Play(audio->pin[_pinsHit++ % audio->pin.size()]); }

void PinballGameLogic::OnWallHit(PinballWallType wallType) {
  AudioChannel::Play(audio->sideWall);
  if (wallType != PinballWallType::Floor) return;
  CountBounce(*_correctnessCounter);
  if (!std::exchange(pinballBalls->hasBallHitFloor, true)) _adaptivenessDriver->ErrorEvent();
  const Ref<PinballCup> held = pinballCups->held();
  if (!held || held->isAtHome()) onUnattendedBounce();
}

void PinballGameLogic::OnBallDespawn() {
  Stop();
  pinballBalls->hasBallHitFloor = false;
  AudioChannel::Play(audio->fallThrough, {this, [this] { onFallThrough(); }});
}

bool FairDraw::Next() {
  constexpr int mostInARow = 3;
  bool repeats = Random::Value() < .5f;
  if (repeats == _hasRepeated && _inARow == mostInARow) repeats = !repeats;
  _inARow = repeats == _hasRepeated ? _inARow + 1 : 1;
  _hasRepeated = repeats;
  return _latest = _latest == repeats;
}

void VoroDuvaruvGameLogic::SetRoundElementSequence(std::vector<int> sequence) {
  _roundElementSequence = std::move(sequence);
  _roundElementIndex = 0;
}

void VoroDuvaruvGameLogic::ShuffleRoundElementSequence() {
  std::vector<int> decoys(decoyCount), sequence;
  std::iota(decoys.begin(), decoys.end(), 1);
  Random::Shuffle(decoys);
  while (!_isTargetNext.Next()) sequence.push_back(decoys[sequence.size() % decoys.size()]);
  sequence.push_back(0);
  SetRoundElementSequence(std::move(sequence));
}

int VoroDuvaruvGameLogic::roundElementSequenceValue() const {
  return ItemAt(_roundElementSequence, _roundElementIndex);
}

void VoroDuvaruvGameLogic::SetupRound(const RoundElements& roundElements) {
  PinballGameLogic::SetupRound(roundElements);
  const auto& [target, decoys] = First(roundElements.targets);
  // Skips decoys that this round doesn't have.
  while (roundElementSequenceValue() > int(decoys.size())) ++_roundElementIndex;
  const GameElementRef shown = isTargetShown() ? target : decoys[roundElementSequenceValue() - 1];
  visualPromptUI->gameElement(shown);
  targetDisplayUI->gameElement(shown);
}

bool VoroDuvaruvGameLogic::Judge(PinballCupType cupType) {
  _mistakes = cupType == rightCup() ? 0 : _mistakes + 1;
  if (_mistakes > 0) return false;
  if (isTargetShown()) {
    ShuffleRoundElementSequence();
    onCorrectRoundSuccess();
  } else {
    ++_roundElementIndex;
  }
  return true;
}

}  // namespace Tandrel::Pinball
