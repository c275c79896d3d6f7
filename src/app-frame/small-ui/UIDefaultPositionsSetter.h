#pragma once

#include "foundation/variables/GenericVariable.h"

namespace Tandrel {

/// Tells others where a part of the screen rests, and where it would be one length of its own further on each
/// side: the places that it comes from and leaves to.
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
