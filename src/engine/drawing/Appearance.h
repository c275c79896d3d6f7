#pragma once

#include <vector>

#include "engine/core/Math.h"

namespace Engine {

class Collider;
class Mask;
class SortingGroup;
class Visual;

/// What holds for the look of an object and of all below it.
struct Look {
  float alpha = 1, grey = 0;
  bool takesTouch = true;
};

/// How an object appears on the screen: its components each add what they have to say.
struct Appearance : Look {
  const Matrix& place;
  std::vector<const Visual*>& visuals;
  std::vector<const Collider*>& colliders;
  const SortingGroup* sorting = nullptr;
  const Mask* mask = nullptr;
};

}  // namespace Engine
