#pragma once

#include "app-frame/mornel/ISettable.h"
#include "engine/core/Template.h"

namespace Mornel {

/// Holds one copy of a template for each setting of a list.
///
///   ItemContainer<ImageButton, ImageButtonSetting> games;
///   games.original = gameButton;
///   games.container = row->object();
///   games.Set({{.mainLabel = "Catch"}, {.mainLabel = "Whack"}});
template <class TItem, class TSetting>
class ItemContainer {
 public:
  Ref<TItem> original;  ///< The template. One that stands in the scene must be inactive.
  Ref<SceneObject> container;
  /// Applies a setting to a new item. Unset: the item's own `ISettable::Set` does.
  std::function<void(int index, TItem& item, const TSetting& setting)> onSet;
  std::function<void(int index, TItem& item)> onPostSet;

  const std::vector<Ref<TItem>>& items() const { return _items; }

  /// Replaces all items.
  void Set(const std::vector<TSetting>& settings) {
    for (const Ref<TItem>& item : std::exchange(_items, {})) {
      if (item) item->object().Destroy();
    }
    for (const TSetting& setting : settings) {
      _items.push_back(Copy<TItem>(original, container, [&](TItem& item) {
        SetUp(int(_items.size()), item, setting);
        item.SetActive(true);
      }));
    }
  }

 private:
  void SetUp(int index, TItem& item, const TSetting& setting) const {
    if (onSet) {
      onSet(index, item, setting);
    } else if (auto* settable = dynamic_cast<ISettable<TSetting>*>(&item)) {
      settable->Set(setting);
    }
    if (onPostSet) onPostSet(index, item);
  }

  std::vector<Ref<TItem>> _items;
};

}  // namespace Mornel
