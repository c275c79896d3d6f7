#include "engine/core/Transform.h"

namespace Engine {

void Transform::localPosition(Vec3 value) {
  if (value == _position) return;
  const Vec3 offset = value - _position;
  PlaceInParent(value);
  OnMovedBy(offset);
}

void Transform::PlaceInParent(Vec3 position) {
  if (position == _position) return;
  _position = position;
  _isStale = true;
}

void Transform::localAngles(Vec3 degrees) {
  localRotation(Quaternion::FromAngles(degrees));
  auto turned = [](float angle) {
    return angle >= 0 && angle < 360 ? angle : angle - 360 * std::floor(angle / 360);
  };
  _angles = {turned(degrees.x), turned(degrees.y), turned(degrees.z)};
}

void Transform::localRotation(const Quaternion& value) {
  _rotation = value;
  _angles = value.Angles();
  _isStale = true;
}

void Transform::localScale(Vec3 value) {
  _scale = value;
  _isStale = true;
}

void Transform::PlaceLike(const Transform& other) {
  _position = other._position;
  _angles = other._angles;
  _scale = other._scale;
  _rotation = other._rotation;
  _isStale = true;
}

void Transform::position(Vec3 value) { localPosition(_above ? _above->FromWorld(value) : value); }

Quaternion Transform::rotation() const { return _above ? _above->rotation() * _rotation : _rotation; }

void Transform::rotation(const Quaternion& value) {
  localRotation(_above ? _above->rotation().Inverse() * value : value);
}

Vec3 Transform::lossyScale() const { return _above ? _above->lossyScale() * _scale : _scale; }

uint32_t Transform::placeVersion() const {
  const uint32_t above = _above ? _above->placeVersion() : 0;
  if (_isStale || above != _seenAbove) {
    _world = _above ? _above->_world * ToParent() : ToParent();
    _isStale = false;
    _seenAbove = above;
    ++_version;
  }
  return _version;
}

const Matrix& Transform::ToWorld() const {
  placeVersion();
  return _world;
}

void Transform::Hang(const Transform* parent, bool keepsWorldPlace) {
  const Vec3 wasAt = position(), wasScaled = lossyScale();
  const Quaternion wasTurned = rotation();
  _above = parent;
  _isStale = true;
  if (!keepsWorldPlace) return;
  position(wasAt);
  rotation(wasTurned);
  const Vec3 outer = parent ? parent->lossyScale() : Vec3(1, 1, 1);
  auto inner = [](float whole, float outer) { return outer == 0 ? 0 : whole / outer; };
  localScale({inner(wasScaled.x, outer.x), inner(wasScaled.y, outer.y), inner(wasScaled.z, outer.z)});
}

}  // namespace Engine
