#pragma once

#include "engine/core/Component.h"
#include "foundation/Names.h"

namespace Tandrel::Multiplayer {

/// Shows a view for each of its items. The views stay when the items change, so a tap that is under way
/// isn't lost.
template <class ItemType, class View>
class ListView : public Component {
 public:
  using Item = ItemType;

  const std::vector<Item>& items() const { return _itemList; }
  const std::vector<Ref<View>>& views() const { return _views; }

  void Set(std::vector<Item> items) {
    _itemList = std::move(items);
    for (; _views.size() > _itemList.size(); _views.pop_back()) _views.back()->object().Destroy();
    while (_views.size() < _itemList.size()) _views.push_back(AddView(int(_views.size())));
    for (size_t i = 0; i < _views.size(); ++i) OnItemSet(*_views[i], _itemList[i]);
    OnListSet();
  }

 protected:
  virtual Ref<View> AddView(int index) = 0;
  virtual void OnItemSet(View& view, const Item& item) = 0;
  virtual void OnListSet() {}

 private:
  std::vector<Item> _itemList;
  std::vector<Ref<View>> _views;
};

}  // namespace Tandrel::Multiplayer
