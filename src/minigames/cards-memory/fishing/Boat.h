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

/// The angler's boat. Its sail shows a picture of what is wanted, and it has a window full of water for each
/// fish to be caught.
class Boat : public MinigameModule {
 public:
  Boat();

  Ref<SkeletonAnimation> angler;
  Ref<SceneObject> rodTip, sail;

  void SailIn();
  /// Rocks the boat once, as when a fish lands on board.
  void Rock();

  /// Readies the boat for a round: `windowCount` empty windows, and the picture of `wanted` on the sail.
  void Prepare(int windowCount, const GameElement& wanted);
  /// Where a fish swims once it is on board.
  Ref<SceneObject> window(int index) const;
  /// Makes that window swell and sparkle for a moment.
  void PointOut(int index);
  /// Lets the picture hop off the sail and float away; the sail then shows the word.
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
