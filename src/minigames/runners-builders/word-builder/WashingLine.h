#pragma once

#include "engine/drawing/Particles.h"
#include "engine/drawing/SkeletonAnimation.h"
#include "engine/drawing/Sprite.h"
#include "minigame/framework/MinigameModule.h"
#include "minigame/models/rounds/GameElement.h"
#include "minigame/ui/screens/MinigameHUDUI.h"

namespace Tandrel::WordBuilder {

/// The line on which the word is hung up, a towel that shows what it means and says it when touched, and the
/// raccoon who does the washing.
class WashingLine : public MinigameModule {
 public:
  /// The room for the word, from the towel to the post.
  static constexpr float left = -5.15f, right = 8.3f;
  /// A shorter word stands in the middle of this much, and leaves the shirt on the line.
  static constexpr float shortWordWidth = 10.3f;

  WashingLine();

  Ref<SkeletonAnimation> raccoon;

  /// How high it hangs there.
  static float HeightAt(float x);
  /// Puts two pegs over each of these places of the world, and the word's picture on the towel.
  void Prepare(const GameElement& word, const std::vector<Rect>& slots);
  void Clear();
  /// The pegs of that slot hop.
  void PointOut(int index);
  void Sparkle(int index);
  void Celebrate();

 private:
  static void AddPegs(Builder& parent, float x, float apart, float size);

  Needs<MinigameHUDUI> _hud{*this};
  Ref<Sprite> _picture;
  Ref<SceneObject> _shirt;
  Ref<Particles> _confetti;
  std::vector<Ref<SceneObject>> _pegs;
};

}  // namespace Tandrel::WordBuilder
