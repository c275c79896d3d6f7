#include "app-frame/scenery/PressedBySlides.h"

#include "engine/drawing/DrawTree.h"

namespace Tandrel {

static Ref<PressedBySlides> ButtonUnder(const Pointer& finger) {
  const auto hits = DrawTree::Current().HitsAt(finger.worldPosition().xy());
  return hits.empty() ? nullptr : hits.front()->GetAbove<PressedBySlides>();
}

// If the finger is still on the button, the click comes within the frame.
void PressedBySlides::OnPointerUp(Pointer& finger) {
  _isClicked = false;
  const Ref<PressedBySlides> last = ButtonUnder(finger);
  if (!isActiveAndEnabled() || (last && last != this)) return;
  AtEndOfFrame([this] {
    const Ref<Button> button = Get<Button>();
    if (!_isClicked && button->isActiveAndEnabled()) button->Click();
  });
}

}  // namespace Tandrel
