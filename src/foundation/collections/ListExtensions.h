#pragma once

#include <algorithm>
#include <ranges>
#include <string>

#include "engine/core/Error.h"
#include "engine/core/Random.h"
#include "foundation/Names.h"

// List functions beyond the standard algorithms. An empty list or a bad index throws rather than being
// undefined behaviour.
namespace Zelmor {

template <class List>
void RequireItems(const List& list, const char* wanted) {
  if (std::ranges::empty(list)) {
    throw ArgumentError(std::string("Cannot get ") + wanted + " item because list is empty");
  }
}

inline void RequireIndex(ptrdiff_t index, ptrdiff_t count) {
  if (index < 0 || index >= count) {
    throw OutOfRangeError("There is no index " + std::to_string(index) + " among " + std::to_string(count),
                          "index");
  }
}

template <class List>
decltype(auto) ItemAt(List& list, ptrdiff_t index) {
  RequireIndex(index, std::ssize(list));
  return list[index];
}

template <class List>
void RemoveAt(List& list, ptrdiff_t index) {
  RequireIndex(index, std::ssize(list));
  list.erase(list.begin() + index);
}

/// An index equal to the list's size appends the item.
template <class List>
void Insert(List& list, ptrdiff_t index, typename List::value_type item) {
  RequireIndex(index, std::ssize(list) + 1);
  list.insert(list.begin() + index, std::move(item));
}

template <class List>
auto& First(List& list) {
  RequireItems(list, "first");
  return *std::ranges::begin(list);
}

template <class List>
auto& Last(List& list) {
  RequireItems(list, "last");
  return *std::ranges::prev(std::ranges::end(list));
}

template <class List>
auto& RandomItem(List& list) {
  RequireItems(list, "random");
  return list[Random::Range(0, int(list.size()))];
}

/// Removes and returns the first item, which is the front of a queue.
template <class List>
auto TakeFirst(List& list) {
  auto item = std::move(First(list));
  list.erase(list.begin());
  return item;
}

/// Removes and returns the last item, which is the top of a stack.
template <class List>
auto TakeLast(List& list) {
  auto item = std::move(Last(list));
  list.pop_back();
  return item;
}

/// The index of the first equal item, or -1.
template <class List, class Item>
int IndexOf(const List& list, const Item& item) {
  const auto found = std::ranges::find(list, item);
  return found == std::ranges::end(list) ? -1 : int(found - std::ranges::begin(list));
}

template <class List, class Item>
bool Contains(const List& list, const Item& item) {
  return IndexOf(list, item) >= 0;
}

/// Removes the first item that equals this one.
template <class List, class Item>
bool Remove(List& list, const Item& item) {
  const int index = IndexOf(list, item);
  if (index >= 0) list.erase(list.begin() + index);
  return index >= 0;
}

/// Removes the last item that meets the condition, and no other.
template <class List, class Condition>
void RemoveItemWithCondition(List& list, Condition condition) {
  const auto found = std::ranges::find_if(list | std::views::reverse, condition);
  if (found.base() != list.begin()) list.erase(std::prev(found.base()));
}

/// Takes an item out and puts it in again at another index.
template <class List>
void Move(List& list, int from, int to) {
  RequireIndex(from, std::ssize(list));
  RequireIndex(to, std::ssize(list));
  const auto start = list.begin();
  if (from < to) {
    std::rotate(start + from, start + from + 1, start + to + 1);
  } else {
    std::rotate(start + to, start + from, start + from + 1);
  }
}

/// An exchange sort. Unlike with `std::sort`, `belongsAfter` need not be a strict ordering.
template <class List, class BelongsAfter>
void Sort(List& list, BelongsAfter belongsAfter) {
  for (size_t i = 0; i < list.size(); ++i) {
    for (size_t j = i + 1; j < list.size(); ++j) {
      if (belongsAfter(list[i], list[j])) std::swap(list[i], list[j]);
    }
  }
}

/// The index of the first item with the greatest weight; 0 when no weight is above 0.
template <class List, class Weight>
int SelectHeaviestItemIndex(const List& list, Weight weight) {
  if (list.empty()) throw InvalidOperationError("Cannot perform selection on an empty collection");
  int heaviest = 0;
  decltype(weight(list[0])) most = 0;
  for (int i = 0; i < int(list.size()); ++i) {
    if (weight(list[i]) > most) most = weight(list[heaviest = i]);
  }
  return heaviest;
}

template <class List, class Weight>
auto& SelectHeaviestItem(List& list, Weight weight) {
  return list[SelectHeaviestItemIndex(list, weight)];
}

/// A random index, each as likely as its item's share of the sum of all weights.
template <class List, class Weight>
int WeightedSelectionIndex(const List& list, int weightSum, Weight weight) {
  if (weightSum <= 0) throw ArgumentError("WeightSum should be a positive value", "weightSum");
  if (list.empty()) throw InvalidOperationError("Cannot perform selection on an empty collection");
  int left = Random::Range(0, weightSum);
  for (int i = 0; i < int(list.size()); ++i) {
    if (left < weight(list[i])) return i;
    left -= weight(list[i]);
  }
  throw ArgumentError("Weighted selection exceeded indexable range. Is your weightSum correct?", "weightSum");
}

template <class List, class Weight>
auto& WeightedSelection(List& list, int weightSum, Weight weight) {
  return list[WeightedSelectionIndex(list, weightSum, weight)];
}

}  // namespace Zelmor
