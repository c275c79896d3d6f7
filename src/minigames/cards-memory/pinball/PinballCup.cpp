#include "minigames/cards-memory/pinball/PinballCup.h"

#include "engine/physics/Collider.h"
#include "minigames/cards-memory/pinball/PinballBall.h"

namespace Tandrel::Pinball {

PinballCup::PinballCup(PinballCupType type)
    : cupType(type), crab(Add<Crab>(type == PinballCupType::Cross ? "crab-no" : "crab-yes")) {
  Attach<BoxCollider>(Vec2{1.7f, .7f}, Vec2{0, .45f})->isTrigger = true;
}

void PinballCup::OnCreate() {
  _home = object().position();
  _playAreaCupPositionY = _home.y;
  SetEnabled(_isEnabled);
}

void PinballCup::SetEnabled(bool value) {
  _isEnabled = value;
  crab->isDimmed = !value;
  if (!value) GoHome();
}

void PinballCup::Drop() {
  _earlyFinger = {};
  if (!isHeld()) return;
  GoHome();
  onCupDrop(cupType);
}

void PinballCup::GoHome() {
  _finger = {};
  crab->isHeld = false;
  object().position(_home);
}

// A cup that is held but still at home, or by a finger that only lies there, may be under the thumb that
// holds the tablet, so the next finger has it.
void PinballCup::OnPointerDown(Pointer& pointer) {
  const Ref<PinballCup> held = GetAbove<PinballMinigameCups>()->held();
  if (held && (held->isAtHome() || held->_finger->isResting())) held->Drop();
  _earlyFinger = pointer;
  TakeHold();
}

void PinballCup::TakeHold() {
  if (!_isEnabled || !_earlyFinger || GetAbove<PinballMinigameCups>()->held()) return;
  _finger = std::exchange(_earlyFinger, {});
  crab->isHeld = true;
  onCupGrab(cupType);
}

void PinballCup::OnPointerUp(Pointer& pointer) {
  if (_earlyFinger == pointer) _earlyFinger = {};
  if (_finger == pointer) Drop();
}

void PinballCup::OnFrame() {
  TakeHold();
  if (!isHeld()) return;
  const float reach = playAreaHorizontalSize / 2;
  object().position({std::clamp(_finger->worldPosition().x, -reach, reach), _playAreaCupPositionY});
}

void PinballCup::OnTriggerEnter(Collider& other) {
  if (const Ref<PinballPlayArea> area = other.Get<PinballPlayArea>()) {
    _playAreaCupPositionY = area->yAxisTarget();
  }
  const Ref<PinballBall> ball = other.Get<PinballBall>();
  if (!ball || !ball->isFalling() || !isHeld()) return;
  onBallCatch(cupType);
  GoHome();
}

Ref<PinballCup> PinballMinigameCups::AddCup(PinballCupType type, Vec2 home) {
  return cups.emplace_back(At(home).Add<PinballCup>(type));
}

void PinballMinigameCups::SetEnabled(bool value) {
  for (const Ref<PinballCup>& cup : cups) cup->SetEnabled(value);
}

Ref<PinballCup> PinballMinigameCups::cup(PinballCupType type) const {
  const auto found = std::ranges::find(cups, type, [](const auto& cup) { return cup->cupType; });
  return found == cups.end() ? nullptr : *found;
}

Ref<PinballCup> PinballMinigameCups::held() const {
  const auto found = std::ranges::find_if(cups, [](const auto& cup) { return cup->isHeld(); });
  return found == cups.end() ? nullptr : *found;
}

}  // namespace Tandrel::Pinball
