#include "engine/ui/CanvasGroup.h"

#include "engine/drawing/Appearance.h"

namespace Engine {

void CanvasGroup::Appear(Appearance& appearance) const {
  appearance.alpha *= alpha;
  appearance.takesTouch &= blocksRaycasts;
}

void CanvasGroup::interactable(bool value) {
  if (std::exchange(_interactable, value) == value) return;
  for (const Ref<ICanvasGroupListener>& listener : GetAllBelow<ICanvasGroupListener>()) {
    if (listener) Guard("canvas group", [&] { listener->OnCanvasGroupChanged(); });
  }
}

bool IsInteractable(const SceneObject& object) {
  for (Ref<CanvasGroup> group = object.GetAbove<CanvasGroup>(); group;) {
    if (group->enabled() && !group->interactable()) return false;
    const Ref<SceneObject> above = group->object().parent();
    group = above ? above->GetAbove<CanvasGroup>() : nullptr;
  }
  return true;
}

}  // namespace Engine
