#pragma once

#include "engine/drawing/SkeletonAnimation.h"
#include "foundation/Names.h"

namespace Tandrel::Library {

/// The owl who keeps the library. Her beak moves while any voice line plays.
class Owl : public SkeletonAnimation {
 public:
  explicit Owl(float height, std::string atRest = "idle");

  /// Sets the animation that loops while no voice line plays.
  void Rest(std::string animation);
  /// Plays the "puzzled" animation once, in answer to a wrong tap.
  void Wonder();

 private:
  void OnEnabled() override;

  std::string _atRest;
};

}  // namespace Tandrel::Library
