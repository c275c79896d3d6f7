#include "minigame/framework/motion/Movers.h"

#include "engine/core/Time.h"
#include "engine/input/Pointers.h"

namespace Tandrel {

Vec2 Nearest(Rect area, Vec3 point) {
  return {std::max(area.min.x, std::min(point.x, area.max.x)),
          std::max(area.min.y, std::min(point.y, area.max.y))};
}

void SimpleMove::OnPhysicsStep() {
  const Vec3 step = direction * speed * Time::fixedDelta;
  if (space == Space::Self) return object().localPosition(object().localPosition() + step);
  object().position(object().position() + step);
}

void SimpleMove2D::OnPhysicsStep() {
  object().position(object().position() + object().rotation() * Vec3(direction * speed * Time::fixedDelta));
}

void PingPongMovement::OnFrame() {
  if (length == 0) return;
  const float out = std::abs(float(std::remainder(Time::now() * speed, 2 * length)));
  object().position(_startPos + Vec3(std::copysign(out, length), 0));
}

void Follower::OnPhysicsStep() {
  if (!isActive || !target) return;
  Vec3 place = object().position();
  if (shouldFollowX) place.x = target->position().x;
  if (shouldFollowY) place.y = target->position().y;
  if (shouldClampX) place.x = Nearest(clamp, place).x;
  if (shouldClampY) place.y = Nearest(clamp, place).y;
  object().position(place);
}

void CameraPan::isEnabled(bool value) {
  _isEnabled = value;
  _grabbed.reset();
}

void CameraPan::OnFrame() {
  if (!_isEnabled) return;
  const Pointer& finger = Pointers::Current().primary();
  if (finger.wentDown()) _grabbed = finger.worldPosition();
  if (!finger.isDown()) _grabbed.reset();
  if (!_grabbed) return;
  const Vec3 place = object().position() + *_grabbed - finger.worldPosition();
  object().position(clamp ? Vec3(Nearest(*clamp, place), place.z) : place);
}

}  // namespace Tandrel
