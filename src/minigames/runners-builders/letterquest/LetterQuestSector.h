#pragma once

#include "engine/drawing/SkeletonAnimation.h"
#include "engine/physics/Collider.h"
#include "minigame/framework/levels/LevelGenerator.h"

namespace Tandrel::LetterQuest {

/// A stretch of jungle for one piece of a word: three stands for letters, an obstacle from the second level
/// on, and a stone head that bars the way. It stands on the ground, in its middle.
class LetterQuestSector : public Component {
 public:
  static constexpr float width = 14;
  static constexpr float wayIn = -6.6f;  ///< Where the hero waits, with all letters in view.

  LetterQuestSector();

  /// In a new random order each time.
  std::vector<Vec3> letterPositions() const;
  Vec3 barrierPosition() const { return _idol->object().position(); }
  void HideBarrier();

 private:
  void OnEnabled() override;
  void SetupComplexity(int complexityIndex) { _obstacles->SetActive(complexityIndex > 0); }
  void AddStand(Vec2 top);
  void AddObstacle();

  std::vector<Vec3> _letterPlaces;
  Ref<SceneObject> _obstacles;
  Ref<Collider> _barrier;
  Ref<SkeletonAnimation> _idol;
};

/// The endless row of sectors, and the floor under it.
class Trail : public LevelGenerator2D {
 public:
  Trail();

  /// Nothing for one that isn't there.
  Ref<LetterQuestSector> GetSector(int index) const;
  /// Leaves the hero only this sector and the one before, and forgets what can't be seen from there.
  void CloseBehind(int index);

 private:
  void OnLateFrame() override;

  Ref<SceneObject> _rearWall;
  std::vector<Ref<SceneObject>> _floor;
};

}  // namespace Tandrel::LetterQuest
