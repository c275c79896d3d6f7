#pragma once

#include "minigame/framework/targets/SpriteTarget2D.h"

namespace Tandrel::DOva {

/// A thing in the room that can be asked for. It gets its picture with the element of its word.
class DOvaGameTarget : public SpriteTarget2D {
 public:
  DOvaGameTarget(std::string gameWordKey, float height);

  const std::string gameWordKey;
  bool rotateTowardsView = true;

  /// Turns it about the upright axis only.
  void RotateTowardsView(const Transform& view);
};

using DOvaGameTargets = std::vector<Ref<DOvaGameTarget>>;

/// A place from which the room is seen: the camera takes the position and rotation of its object.
class DOvaView : public Component {
 public:
  struct RatedTarget {
    Ref<DOvaGameTarget> target;
    int difficulty;  ///< How hard it is to spot from here, from 1 to 10.
  };

  std::vector<RatedTarget> viewTargets;
  Vec3 perch;  ///< Where the chameleon sits, so that it is seen from here.

  /// 0 for a target that this view doesn't list.
  int DifficultyOf(const Ref<DOvaGameTarget>& target) const;
};

/// One arrangement of targets in the room.
struct DOvaTargetLayout {
  DOvaGameTargets gameTargets;
};

/// The room as the rules know it. The first view is played with the first layout, and so on.
class DOvaEnvironment : public Component {
 public:
  std::vector<Ref<DOvaView>> views;
  std::vector<DOvaTargetLayout> targetLayouts;

  void HideTargets();

 private:
  void OnCreate() override { HideTargets(); }
};

}  // namespace Tandrel::DOva
