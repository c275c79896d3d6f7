#pragma once

#include "app-frame/mornel/ItemContainer.h"

namespace Mornel {

/// Holds one item for each setting of a list of mixed types. The item is a copy of the first template that
/// has an ISettable for the setting's type.
///
///   list.templates = {heading, gameButton};
///   list.Set({HeadingSetting{"Games"}, ImageButtonSetting{.mainLabel = "Catch"}});
class MultiItemContainer {
 public:
  /// Wraps a setting of any type.
  class ItemSetting {
   public:
    template <class TSetting>
      requires(!std::same_as<TSetting, ItemSetting>)
    ItemSetting(TSetting setting)
        : _isTakenBy([](const SceneObject& item) { return bool(item.Get<ISettable<TSetting>>()); }),
          _giveTo([=](const SceneObject& item) { item.Get<ISettable<TSetting>>()->Set(setting); }) {}

   private:
    friend class MultiItemContainer;
    std::function<bool(const SceneObject&)> _isTakenBy;
    std::function<void(const SceneObject&)> _giveTo;
  };

  std::vector<Ref<SceneObject>> templates;
  Ref<SceneObject> container;

  const std::vector<Ref<SceneObject>>& items() const { return _items; }

  /// Replaces all items. Fails with an ArgumentError for a setting that no template takes.
  void Set(const std::vector<ItemSetting>& settings);

 private:
  std::vector<Ref<SceneObject>> _items;
};

}  // namespace Mornel
