#pragma once

#include "app-frame/pointer/Draggable.h"
#include "engine/drawing/Sprite.h"
#include "engine/physics/Collider.h"
#include "minigame/models/rounds/GameTarget.h"

namespace Tandrel::RoomTidy {

class RoomTidyBox;

/// The movements of a thing in the room. Each ends the one before it, whose completion is dropped.
class RoomTidyMatchableJuice : public Component {
 public:
  RoomTidyMatchableJuice();

  void Spawn();
  void Grab();
  void Drop();
  void Move(Vec3 position, std::function<void()> onComplete);
  /// Shrinks into that place.
  void Despawn(Vec3 position, std::function<void()> onComplete);

 private:
  void Play(Vec3 to, float scale, float arc, float seconds, std::function<void()> onComplete);
  void SetLifted(bool value);

  const Ref<SortingGroup> _group;
  const Ref<Sprite> _shadow;
  TweenId _movement = 0;
};

/// Something that lies about, and that the child drags into the chest of its first sound.
class RoomTidyMatchable : public GameTarget {
 public:
  RoomTidyMatchable();

  Event<Ref<RoomTidyMatchable>> onGrab;
  Event<Ref<RoomTidyMatchable>> onDrop;  ///< It was let go outside the chests, or is back from a wrong one.
  Event<Ref<RoomTidyMatchable>> onDespawn;  ///< It has vanished into a right one.

  int mistakes = 0;
  bool isAnswerShown = false;

  /// Flies to the place to which a wrong chest will send it back.
  void MoveTo(Vec3 position);
  /// A thing in flight can't be picked up, whatever is set here.
  void SetInteractable(bool value);
  bool isInteractable() const { return _draggable->enabled(); }
  bool isHeld() const { return _draggable->isDragging(); }
  /// Whether it has met a chest while it was carried along the row.
  bool isPassing() const { return _isPassing; }
  /// Leaves the finger that holds it and flies back, without meeting any chest.
  void LetGo();

  void Refresh() override;

 private:
  void OnEnabled() override;
  void OnTriggerEnter(Collider& other) override;
  void Grab();
  void Drop();
  void OnDragging();
  void OnReleaseDrag();
  void CheckBox(RoomTidyBox& box);
  void ReturnToOriginalPosition();
  void SetFlying(bool value);

  const Ref<RoomTidyMatchableJuice> _matchableJuice;
  const Ref<Draggable> _draggable;
  const Ref<BoxCollider> _collider;
  Ref<Sprite> _picture;
  Vec3 _originalPosition, _lastPosition;
  Vec2 _heading;
  bool _isWanted = false, _isFlying = true, _hasTriggered = false, _isPassing = false;
};

}  // namespace Tandrel::RoomTidy
