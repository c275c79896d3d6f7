#pragma once

#include <vector>

#include "engine/core/Math.h"

namespace Engine {

/// Colours along a way from 0 to 1.
struct Gradient {
  struct Key {
    float at;
    Color color;
  };
  std::vector<Key> keys;  ///< In the order of their places.

  Color At(float share) const {
    if (keys.empty()) return white;
    size_t next = 0;
    while (next < keys.size() && keys[next].at < share) ++next;
    if (next == 0) return keys.front().color;
    if (next == keys.size()) return keys.back().color;
    const Key &from = keys[next - 1], &to = keys[next];
    return Blend(from.color, to.color, (share - from.at) / (to.at - from.at));
  }
};

}  // namespace Engine
