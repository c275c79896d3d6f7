#include "minigames/cards-memory/fishing/Motions.h"

namespace Tandrel::Fishing {

void MoveToTargetOneShotAnimation::OnFirstFrame() {
  if (isMoveOnStart) MoveToTarget();
}

void MoveToTargetOneShotAnimation::MoveToTarget() {
  movementEase.Play(*this, _movementRoutine, [this](float share) {
    toMove->position(Blend(_startPosition, target->position(), share));
  });
}

void PingPongRotationOneShotAnimation::Rotate() {
  const float way = rotationCount * (std::abs(startEulerAngle.z) + std::abs(endEulerAngle.z));
  rotationEase.Play(*this, _rotationRoutine, [=, this](float share) { ManualRotate(way * Clamp01(share)); });
}

void PingPongRotationOneShotAnimation::ManualRotate(float t) {
  const auto angle = [&](float Vec3::* axis) {
    return PingPong(t, startEulerAngle.*axis, endEulerAngle.*axis);
  };
  transform->angles({angle(&Vec3::x), angle(&Vec3::y), angle(&Vec3::z)});
}

float PingPongRotationOneShotAnimation::PingPong(float delta, float min, float max) {
  if (min == max) return min;
  const float length = std::abs(max - min);
  return min + std::copysign(std::remainder(delta, 2 * length), max - min);
}

}  // namespace Tandrel::Fishing
