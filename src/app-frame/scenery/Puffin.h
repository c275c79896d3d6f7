#pragma once

#include "engine/drawing/SkeletonAnimation.h"
#include "foundation/Names.h"

namespace Tandrel {

/// The ship's mate, who keeps the learner company.
class Puffin : public SkeletonAnimation {
 public:
  explicit Puffin(float height = 0) : SkeletonAnimation("puffin", height) { Rest(); }

  void Rest() { SetAnimation("idle", true); }
  void Talk() { SetAnimation("talk", true); }  ///< Goes on until another animation is set.
  /// Talks for as long as the recording with that key plays, and then loops the animation `afterwards`.
  void Say(const std::string& audioKey, const std::string& afterwards = "idle");
  void Cheer() { Act("cheer"); }

 private:
  void OnEnabled() override { StartRoutine(Blink()); }
  Routine Blink();
};

}  // namespace Tandrel
