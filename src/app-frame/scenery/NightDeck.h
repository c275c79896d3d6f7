#pragma once

#include "engine/drawing/SkeletonAnimation.h"
#include "foundation/Names.h"

namespace Tandrel {

/// The ship's deck under the stars, with Puffin, who gazes at them, and the bat, who listens.
class NightDeck : public Component {
 public:
  /// The lantern and the two figures have that `order` in the play field; the sky lies behind all of it.
  explicit NightDeck(Vec2 puffinAt, int order = 0);

  Ref<SkeletonAnimation> bat;
  Ref<SceneObject> moon;  ///< The one that sleeps in the sea.
};

}  // namespace Tandrel
