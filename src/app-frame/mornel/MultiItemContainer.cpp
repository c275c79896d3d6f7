#include "app-frame/mornel/MultiItemContainer.h"

#include <algorithm>

#include "engine/core/Error.h"

namespace Mornel {

void MultiItemContainer::Set(const std::vector<ItemSetting>& settings) {
  for (const Ref<SceneObject>& item : std::exchange(_items, {})) {
    if (item) item->Destroy();
  }
  for (const ItemSetting& setting : settings) {
    const auto original = std::ranges::find_if(
        templates, [&](const Ref<SceneObject>& original) { return setting._isTakenBy(*original); });
    if (original == templates.end()) throw ArgumentError("No template takes the setting", "settings");
    _items.push_back(Copy(*original, container, [&](SceneObject& item) {
      setting._giveTo(item);
      item.SetActive(true);
    }));
  }
}

}  // namespace Mornel
