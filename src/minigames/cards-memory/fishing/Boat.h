#pragma once

#include "engine/ui/Theme.h"
#include "minigame/framework/MinigameModule.h"
#include "minigame/models/rounds/GameElement.h"

namespace Engine {
class SkeletonAnimation;
class Sprite;
}  // namespace Engine
namespace Zelmor {
class Lumaglyph;
}

namespace Tandrel {
class HorizontalSpriteGroupLayout;
}

namespace Tandrel::Fishing {

/// Its sail shows what is wanted, and its windows are filled with water: one for each fish of the catch.
class Boat : public MinigameModule {
 public:
  Boat();

  Ref<SkeletonAnimation> angler;
  Ref<SceneObject> rodTip, sail;

  void SailIn();
  /// Something has landed on board.
  void Rock();

  /// Empty windows, and the element's picture on the sail.
  void Prepare(int windowCount, const GameElement& wanted);
  /// Where a fish swims once it is on board.
  Ref<SceneObject> window(int index) const;
  /// The window swells for a moment.
  void PointOut(int index);
  /// The picture hops off the sail and floats away, and leaves its word behind.
  void Celebrate();

 private:
  void OnFrame() override;
  static Routine FloatAway(Ref<SceneObject> thing);

  Ref<SceneObject> _deck;
  Ref<HorizontalSpriteGroupLayout> _boatCardsContainer;
  std::vector<Ref<SceneObject>> _windows;
  Ref<Sprite> _picture;
  Ref<Lumaglyph> _word;
};

/// The water in a window and in the looking glass.
Surface Water(float radius);

}  // namespace Tandrel::Fishing
