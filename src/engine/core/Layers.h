#pragma once

#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>

namespace Engine {

/// One bit for each of the 32 layers that an object can be on.
using LayerMask = uint32_t;

constexpr int ignoreRayCastLayer = 2;
constexpr LayerMask allLayers = ~0u;
constexpr LayerMask rayCastLayers = allLayers & ~(1u << ignoreRayCastLayer);

/// The layer of that name; a new name takes the next free one.
int LayerNamed(std::string_view name);
const std::string& LayerName(int layer);
LayerMask LayersNamed(std::initializer_list<std::string_view> names);

}  // namespace Engine
