#pragma once

#include <deque>
#include <vector>

#include "foundation/collections/ListExtensions.h"

namespace Zelmor {

/// Draws items in random order and none that has come up lately.
template <class T>
class UniqueRandomizer {
 public:
  /// How many of the latest draws count as late, the current one included.
  int itemHistorySize;

  UniqueRandomizer(std::vector<T> items, int itemHistorySize)
      : itemHistorySize(itemHistorySize), _rawItems(std::move(items)) {}

  const std::vector<T>& rawItems() const { return _rawItems; }

  T GetUniqueItem() {
    if (_rawItems.empty()) throw InvalidOperationError("There is nothing to draw from");
    if (!_history.empty() && int(_history.size()) >= itemHistorySize) _history.pop_front();
    for (bool isFresh = false;;) {
      if (_queue.empty()) {
        // With more history than items, even a full pass may hold nothing new.
        if (isFresh) _history.pop_front();
        isFresh = true;
        _queue = _rawItems;
        Random::Shuffle(_queue);
      }
      T item = TakeLast(_queue);
      if (Contains(_history, item)) continue;
      _history.push_back(item);
      return item;
    }
  }

  /// All items in a new order, one that was just drawn in front.
  std::vector<T> GetSetWithUniqueFront() {
    std::vector<T> items = _rawItems;
    Random::Shuffle(items);
    std::swap(items.front(), items[IndexOf(items, GetUniqueItem())]);
    return items;
  }

 private:
  std::vector<T> _rawItems, _queue;
  std::deque<T> _history;
};

}  // namespace Zelmor
