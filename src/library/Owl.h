#pragma once

#include "engine/drawing/SkeletonAnimation.h"
#include "foundation/Names.h"

namespace Tandrel::Library {

/// The librarian. Her beak moves with whatever is said.
class Owl : public SkeletonAnimation {
 public:
  explicit Owl(float height, std::string atRest = "idle");

  /// What she does while nothing is said.
  void Rest(std::string animation);
  /// Turns her head upside down.
  void Wonder();

 private:
  void OnEnabled() override;

  std::string _atRest;
};

}  // namespace Tandrel::Library
