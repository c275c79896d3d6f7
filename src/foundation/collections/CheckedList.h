#pragma once

#include <deque>
#include <vector>

#include "foundation/collections/ListExtensions.h"

namespace Zelmor {

/// A vector or deque that throws an OutOfRangeError where the plain one would reach past its ends. Use it for
/// every list whose length comes from content; `ItemAt` checks an index into a plain one.
template <class Items>
class Checked : public Items {
 public:
  using Items::Items;
  Checked(Items items) : Items(std::move(items)) {}

  decltype(auto) operator[](ptrdiff_t index) { return ItemAt<Items>(*this, index); }
  decltype(auto) operator[](ptrdiff_t index) const { return ItemAt<const Items>(*this, index); }
  decltype(auto) front() { return (*this)[0]; }
  decltype(auto) front() const { return (*this)[0]; }
  decltype(auto) back() { return (*this)[std::ssize(*this) - 1]; }
  decltype(auto) back() const { return (*this)[std::ssize(*this) - 1]; }
  void pop_front() { RemoveAt(*this, 0); }
  void pop_back() { RemoveAt(*this, std::ssize(*this) - 1); }
};

template <class T>
using CheckedList = Checked<std::vector<T>>;
template <class T>
using CheckedQueue = Checked<std::deque<T>>;

}  // namespace Zelmor
