#pragma once

#include "engine/drawing/Visual.h"
#include "foundation/Names.h"

namespace Tandrel::Multiplayer {

/// Orders its object's sorting group by its place, so that what stands lower is drawn in front.
class CustomAxisSorter : public Component {
 public:
  enum class SortingAxis { X, Y, Z };

  SortingAxis sortingAxis = SortingAxis::Y;
  bool shouldContinuouslyUpdate = false, isInverted = false;
  int offset = 0;

  void UpdateSortingOrder() {
    constexpr float ordersPerUnit = 100;
    const Vec3 place = object().position();
    const float parts[] = {place.x, place.y, place.z};
    const int order = int(std::lrint(parts[int(sortingAxis)] * ordersPerUnit));
    _sortingGroup->order = isInverted ? offset + order : offset - order;
  }

 private:
  void OnFirstFrame() override { UpdateSortingOrder(); }
  void OnFrame() override {
    if (shouldContinuouslyUpdate) UpdateSortingOrder();
  }

  const Ref<SortingGroup> _sortingGroup = GetOrAttach<SortingGroup>();
};

}  // namespace Tandrel::Multiplayer
