#pragma once

#include "app-frame/pointer/Draggable.h"
#include "engine/drawing/Visual.h"

namespace Tandrel {

/// Lifts its object above others while it's being dragged.
class DraggableSortingGroupController : public Component {
 public:
  Layer sortingLayerOnDrag = Layer::Field;
  int sortingOrderOnDrag = 0;

 private:
  void OnEnabled() override {
    const Ref<Draggable> draggable = Get<Draggable>();
    Listen(draggable->onCaptureDrag, &DraggableSortingGroupController::Lift);
    Listen(draggable->onReleaseDrag, &DraggableSortingGroupController::PutBack);
  }
  void OnDisabled() override { PutBack(); }

  void Lift() {
    _isLifted = true;
    const Ref<SortingGroup> group = Get<SortingGroup>();
    _oldLayer = std::exchange(group->layer, sortingLayerOnDrag);
    _oldOrder = std::exchange(group->order, sortingOrderOnDrag);
  }

  void PutBack() {
    if (!std::exchange(_isLifted, false)) return;
    const Ref<SortingGroup> group = Get<SortingGroup>();
    group->layer = _oldLayer;
    group->order = _oldOrder;
  }

  Layer _oldLayer = Layer::Field;
  int _oldOrder = 0;
  bool _isLifted = false;
};

}  // namespace Tandrel
