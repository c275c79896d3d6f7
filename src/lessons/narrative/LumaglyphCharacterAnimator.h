#pragma once

#include "engine/drawing/SkeletonAnimation.h"
#include "literacy/phonics/PhonemeKey.h"

namespace Zelmor {
struct AnimationData;
}

namespace Tandrel::Lessons {

/// Brings the friend of a sound to life, or side by side the two whose sounds make it. They stand on its
/// object's place, on a canvas.
class LumaglyphCharacterAnimator : public Component {
 public:
  /// Nobody comes for a sound that has no figure.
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
};

}  // namespace Tandrel::Lessons
