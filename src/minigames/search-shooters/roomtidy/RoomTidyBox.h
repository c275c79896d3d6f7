#pragma once

#include "engine/drawing/Particles.h"
#include "engine/drawing/SkeletonAnimation.h"
#include "minigame/framework/MinigameModule.h"
#include "minigames/search-shooters/roomtidy/RoomTidyMatchable.h"

namespace Tandrel::RoomTidy {

/// A chest that is always hungry, but only for things that begin with the sound of the friend on its front.
class RoomTidyBox : public Component {
 public:
  RoomTidyBox();

  Event<Ref<RoomTidyMatchable>> onCorrectMatch, onIncorrectMatch;

  PhonemeKey phonemeKey() const { return _phonemeKey; }
  Vec3 mouth() const { return object().position() + Vec3(0, .5f); }
  void Initialize(PhonemeKey phonemeKey);
  /// Sets where it catches a thing that is still being dragged.
  void AdjustBoxCollider(Vec2 size, Vec2 offset);
  bool Fits(const RoomTidyMatchable& matchable) const;
  /// Swallows the thing or spits it out, and tells which.
  bool CheckMatching(RoomTidyMatchable& matchable);

  /// Has it gape and glow, which gives the answer away.
  void SetHungry(bool value);
  bool isHungry() const { return _glow->isActiveAndEnabled(); }

 private:
  Ref<SkeletonAnimation> _chest;
  Ref<Sprite> _face, _glow;
  Ref<Particles> _sparkle;
  Ref<BoxCollider> _boxCollider2D;
  PhonemeKey _phonemeKey = PhonemeKey::NONE;
};

/// Where a thing that is let go falls into a chest.
class RoomTidyDropBox : public Component {
 public:
  explicit RoomTidyDropBox(Ref<RoomTidyBox> box) : box(box) {}
  const Ref<RoomTidyBox> box;
};

/// The room's chests and their settings.
class RoomTidyMinigameData : public MinigameModule {
 public:
  // Both colliders lie deep in the chest, so that a thing can be carried over the row.
  Vec2 correctBoxColliderSize{2.2f, 1.4f}, correctBoxColliderOffset{0, -1.3f};
  Vec2 wrongBoxColliderSize{.4f, 1.4f}, wrongBoxColliderOffset{0, -1.3f};
  /// For each sound by which a round falls short of this, one of the last chests gets a random one.
  int lumaglyphCharacterCount = 2;
  std::vector<Ref<RoomTidyBox>> boxes;

  /// Hands the sounds out in random order, and from the first again.
  void InitializeBoxes(std::vector<PhonemeKey> phonemeKeys);
};

}  // namespace Tandrel::RoomTidy
