#pragma once

#include "engine/drawing/SkeletonAnimation.h"
#include "foundation/collections/CollectionAsset.h"

namespace Zelmor {

/// A short animation that a figure plays at random intervals, on top of its main animation.
struct MicroAnimation {
  std::string microAnimation;
  float leastInterval = 0, mostInterval = 0;  ///< Seconds from one play to the next.
  bool playOnStart = false;
};

using MicroAnimationSet = GenericList<MicroAnimation>;

/// Plays one micro-animation on a track of a figure, again and again.
class MicroAnimationTimer {
 public:
  MicroAnimationTimer(MicroAnimation animation, Ref<SkeletonAnimation> figure, int trackIndex);

  void Step();
  void Play();
  void RandomizeIntervalTime();

 private:
  MicroAnimation _animation;
  Ref<SkeletonAnimation> _figure;
  int _trackIndex;
  float _timeLeft = 0;
};

/// Plays one micro-animation on the SkeletonAnimation of its object.
class MicroAnimationPlayer : public Component {
 public:
  MicroAnimation animation;
  int trackIndex = 1;

 private:
  void OnFirstFrame() override { _timer.emplace(animation, Get<SkeletonAnimation>(), trackIndex); }
  void OnFrame() override { _timer->Step(); }

  std::optional<MicroAnimationTimer> _timer;
};

/// Plays a set of micro-animations on the SkeletonAnimation of its object, one on each track from 1 upward.
/// Several figures may share a set, and `animations` may be replaced at any time.
class MicroAnimationSetPlayer : public Component {
 public:
  Ref<MicroAnimationSet> animations;

 private:
  void OnFrame() override;
  void Initialize();

  Ref<MicroAnimationSet> _playing;
  std::vector<MicroAnimationTimer> _timers;
};

}  // namespace Zelmor
