#pragma once

#include "engine/core/Math.h"

namespace Engine {

/// Where something stands: position, turn and size within its parent, and from there in the world.
class Transform {
 public:
  Vec3 localPosition() const { return _position; }
  void localPosition(Vec3 value);
  Vec3 localAngles() const { return _angles; }
  void localAngles(Vec3 degrees);
  Quaternion localRotation() const { return _rotation; }
  void localRotation(const Quaternion& value);
  Vec3 localScale() const { return _scale; }
  void localScale(Vec3 value);
  void localScale(float value) { localScale({value, value, value}); }

  Vec3 position() const { return ToWorld().origin; }
  void position(Vec3 value);
  Vec3 angles() const { return rotation().Angles(); }
  void angles(Vec3 degrees) { rotation(Quaternion::FromAngles(degrees)); }
  Quaternion rotation() const;
  void rotation(const Quaternion& value);
  /// The scale in the world, without the skew that rotated parents can add.
  Vec3 lossyScale() const;

  Vec3 right() const { return rotation() * Vec3(1, 0, 0); }
  void right(Vec3 direction) { rotation(Quaternion::FromTo({1, 0, 0}, direction)); }
  Vec3 up() const { return rotation() * Vec3(0, 1, 0); }
  void up(Vec3 direction) { rotation(Quaternion::FromTo({0, 1, 0}, direction)); }
  Vec3 forward() const { return rotation() * Vec3(0, 0, 1); }
  void forward(Vec3 direction) { rotation(Quaternion::Look(direction)); }

  /// Takes over the other one's place within its parent.
  void PlaceLike(const Transform& other);

  const Matrix& ToWorld() const;
  Matrix ToParent() const { return Matrix::Placement(_position, _rotation, _scale); }
  Vec3 FromWorld(Vec3 point) const { return ToWorld().Inverse() * point; }

  /// Counts up whenever the place in the world has changed: keep it to tell whether something moved.
  uint32_t placeVersion() const;

 protected:
  /// Gives the transform another parent.
  void Hang(const Transform* parent, bool keepsWorldPlace);
  /// Sets the local position without calling `OnMovedBy`, so a canvas keeps its anchored position.
  void PlaceInParent(Vec3 position);
  /// Called when code, and not a layout, has changed the position.
  virtual void OnMovedBy(Vec3 /*offset*/) {}

 private:
  const Transform* _above = nullptr;
  Vec3 _position, _angles, _scale{1, 1, 1};
  Quaternion _rotation;

  mutable Matrix _world;
  mutable uint32_t _version = 1, _seenAbove = 0;
  mutable bool _isStale = true;
};

}  // namespace Engine
