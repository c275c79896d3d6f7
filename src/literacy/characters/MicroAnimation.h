#pragma once

#include "engine/drawing/SkeletonAnimation.h"
#include "foundation/collections/CollectionAsset.h"

namespace Zelmor {

/// A small movement that a figure makes now and then, over whatever else it does.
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

/// Keeps the figure on its object alive with one micro-animation.
class MicroAnimationPlayer : public Component {
 public:
  MicroAnimation animation;
  int trackIndex = 1;

 private:
  void OnFirstFrame() override { _timer.emplace(animation, Get<SkeletonAnimation>(), trackIndex); }
  void OnFrame() override { _timer->Step(); }

  std::optional<MicroAnimationTimer> _timer;
};

/// Keeps the figure on its object alive with a set of them, on the tracks from 1 upward. Figures may share a
/// set, and a figure may be given another at any time.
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
