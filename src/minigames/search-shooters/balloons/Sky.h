#pragma once

#include "minigames/search-shooters/balloons/RezivurArazideGameLogic.h"

namespace Tandrel::RezivurArazide {

/// What the plane flies through: flat drawings that stand one behind another and come nearer on conveyors,
/// before a backdrop that turns with the view. It brings the camera, and fills in the game's data.
class Sky : public Component {
 public:
  explicit Sky(RezivurArazideMinigameData& data);

  const Ref<PerspectiveCamera> camera;

  /// Where something stands that is seen at this place of the screen and at this scale, looking straight
  /// ahead.
  Vec3 SeenAt(Vec2 place, float scale) const;

 private:
  void OnPhysicsStep() override;
  void AddBalloonWays();
  Ref<ConveyorLayer> AddStream(Vec2 from, Vec2 to, float minInterval, float maxInterval);
  Ref<ConveyorLayer> AddIslands(float side, const char* first);
  Ref<ConveyorLayer> AddRipples(float side);
  Ref<ConveyorLayer> AddClouds(float side);

  Ref<SceneObject> _backdrop;
};

}  // namespace Tandrel::RezivurArazide
