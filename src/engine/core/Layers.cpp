#include "engine/core/Layers.h"

#include <algorithm>
#include <vector>

#include "engine/core/App.h"

namespace Engine {

namespace {

struct LayerNames {
  std::vector<std::string> all{"Default", "", "IgnoreRayCast"};
};

std::vector<std::string>& names() { return RunState<LayerNames>().all; }

}  // namespace

int LayerNamed(std::string_view name) {
  const auto found = std::ranges::find(names(), name);
  if (found != names().end()) return int(found - names().begin());
  if (names().size() == 32) throw InvalidOperationError("No layer is left for " + std::string(name));
  names().emplace_back(name);
  return int(names().size()) - 1;
}

const std::string& LayerName(int layer) {
  static const std::string none;
  return layer >= 0 && size_t(layer) < names().size() ? names()[layer] : none;
}

LayerMask LayersNamed(std::initializer_list<std::string_view> names) {
  LayerMask mask = 0;
  for (const std::string_view name : names) mask |= 1u << LayerNamed(name);
  return mask;
}

}  // namespace Engine
