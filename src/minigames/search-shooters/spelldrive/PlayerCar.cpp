#include "minigames/search-shooters/spelldrive/PlayerCar.h"

#include "engine/core/Time.h"
#include "engine/input/Pointers.h"

namespace Tandrel::SpellDrive {

static constexpr float carBackAngle = 180;

static float WithinOneTurn(float degrees) { return degrees - 360 * std::floor(degrees / 360); }

void PlayerCar::UpdateDriving() {
  const Vec3 destination = Pointers::Current().Playing()->worldPosition().xy();
  const bool isNear = CheckIfNearInputPosition(destination);
  if (_movementMode == MovementMode::Brake) {
    UpdateBrake();
    if (!isNear) SetMovementMode(MovementMode::Forward);
    return;
  }
  if (isNear) return SetMovementMode(MovementMode::Brake);

  const MovementMode wanted = IsBehind(destination) ? MovementMode::Reverse : MovementMode::Forward;
  if (wanted != _movementMode) return SetMovementMode(wanted);
  Move();
  if (wanted == MovementMode::Forward) {
    ForwardAccelerateVelocity();
  } else {
    ReverseAccelerateVelocity();
  }
  SteerTowardsPosition(destination);
}

void PlayerCar::UpdateBrake() {
  if (_currentVelocity == 0) return;
  Move();
  const float direction = std::clamp(-_currentVelocity, -1.f, 1.f);
  _currentVelocity += direction * decelerationSpeed * Time::delta();
  _currentVelocity = direction == -1 ? std::clamp(_currentVelocity, 0.f, maxVelocity)
                                     : std::clamp(_currentVelocity, -maxVelocity, 0.f);
}

void PlayerCar::ForwardAccelerateVelocity() {
  _currentVelocity = std::min(_currentVelocity + accelerationSpeed, maxVelocity);
}

void PlayerCar::ReverseAccelerateVelocity() {
  _currentVelocity = std::max(_currentVelocity - accelerationSpeed, -maxVelocity);
}

void PlayerCar::SteerTowardsPosition(Vec3 destination) {
  const float angle = AngleTowards(destination) + (_movementMode == MovementMode::Forward ? 0 : carBackAngle);
  const Quaternion wanted = Quaternion::FromAngles({0, 0, angle});
  object().rotation(Slerp(object().rotation(), wanted, rotationSpeed * Time::delta()));
}

bool PlayerCar::CheckIfNearInputPosition(Vec3 inputPosition) const {
  return Length(inputPosition - object().position()) < destinationTolerance;
}

float PlayerCar::AngleTowards(Vec3 destination) const {
  const Vec3 way = destination - object().position();
  return std::atan2(way.y, way.x) * 180 / pi + correctingOffset;
}

// Only a difference near -180 degrees counts. For one near +180 the car turns round instead.
bool PlayerCar::IsBehind(Vec3 destination) const {
  const float difference = WithinOneTurn(AngleTowards(destination)) - WithinOneTurn(object().angles().z);
  return std::abs(difference + carBackAngle) < destinationAngleToleranceBeforeReversing;
}

void PlayerCar::Move() {
  const Vec3 up = object().rotation() * Vec3{0, 1, 0};
  object().position(object().position() + up * (_currentVelocity * Time::delta()));
}

void SpellDriveTouchControl::OnFrame() {
  if (Time::delta() == 0) return;  // a finger on the pause screen would still gather speed
  if (!Pointers::Current().Playing()) return _playerCar->UpdateBrake();
  _playerCar->UpdateDriving();
  onTouchInputDown();
}

}  // namespace Tandrel::SpellDrive
