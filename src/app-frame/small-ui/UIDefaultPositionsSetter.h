#pragma once

#include "foundation/variables/GenericVariable.h"

namespace Tandrel {

/// Writes its object's resting position to `center`, and to the other four variables the positions one width
/// or height away. Animations slide the object in from these and out to them.
class UIDefaultPositionsSetter : public Component {
 public:
  Ref<Vector2Variable> top, bottom, center, left, right;

  void Initialize() {
    const Vec2 place = object().anchoredPosition(), size = object().bounds.Size();
    center->SetValueWithNotification(place);
    top->SetValueWithNotification(place + Vec2{0, size.y});
    bottom->SetValueWithNotification(place - Vec2{0, size.y});
    right->SetValueWithNotification(place + Vec2{size.x, 0});
    left->SetValueWithNotification(place - Vec2{size.x, 0});
  }

 private:
  void OnFirstFrame() override { Initialize(); }
};

}  // namespace Tandrel
