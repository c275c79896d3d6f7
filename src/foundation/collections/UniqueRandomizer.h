#pragma once

#include <deque>
#include <vector>

#include "engine/core/Ref.h"
#include "foundation/collections/ListExtensions.h"

namespace Zelmor {

/// Draws items in random order and avoids those that were drawn recently.
template <class T>
class UniqueRandomizer {
 public:
  /// How many draws in a row must all differ.
  int itemHistorySize;

  UniqueRandomizer(std::vector<T> items, int itemHistorySize)
      : itemHistorySize(itemHistorySize), _rawItems(std::move(items)) {}

  const std::vector<T>& rawItems() const { return _rawItems; }

  /// Draws the next item. A `Ref` whose object is gone is never drawn.
  T GetUniqueItem() {
    if (!_history.empty() && int(_history.size()) >= itemHistorySize) _history.pop_front();
    for (bool isFullPass = false;; isFullPass = true) {
      while (!_queue.empty()) {
        T item = TakeLast(_queue);
        if (IsGone(item) || Contains(_history, item)) continue;
        _history.push_back(item);
        return item;
      }
      if (isFullPass) {  // a whole pass held nothing new, so the history must get shorter
        if (_history.empty()) throw InvalidOperationError("There is nothing to draw from");
        _history.pop_front();
      }
      _queue = _rawItems;
      Random::Shuffle(_queue);
    }
  }

  /// All items shuffled, with the result of `GetUniqueItem` in front.
  std::vector<T> GetSetWithUniqueFront() {
    std::vector<T> items = _rawItems;
    Random::Shuffle(items);
    const int drawn = IndexOf(items, GetUniqueItem());
    std::swap(items[0], items[drawn]);
    return items;
  }

 private:
  template <class Object>
  static bool IsGone(const Ref<Object>& item) {
    return !item;
  }
  template <class Value>
  static bool IsGone(const Value&) {
    return false;
  }

  std::vector<T> _rawItems, _queue;
  std::deque<T> _history;
};

}  // namespace Zelmor
