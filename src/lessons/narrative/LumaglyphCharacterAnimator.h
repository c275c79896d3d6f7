#pragma once

#include "engine/drawing/SkeletonAnimation.h"
#include "engine/ui/Image.h"
#include "literacy/phonics/PhonemeKey.h"

namespace Zelmor {
struct AnimationData;
}

namespace Tandrel::Lessons {

/// Animates a sound's character, or two side by side for a sound that is made of two, below the face that the
/// pair has in games. They stand at its object's place, on a canvas.
class LumaglyphCharacterAnimator : public Component {
 public:
  /// Shows nothing for a sound that has no figure.
  void SetAnimation(PhonemeKey phonemeKey);

  void Talk();
  void Rest();
  void Hop();

 private:
  struct AnimationPlayer {
    Ref<SkeletonAnimation> figure;
    std::string mainAnimation;
  };

  void Play(const AnimationData& data, float x, float height);

  std::vector<AnimationPlayer> _animationPlayers;
  Ref<Image> _pairsOwnFace;
};

}  // namespace Tandrel::Lessons
