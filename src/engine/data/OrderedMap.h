#pragma once

#include <algorithm>
#include <bit>
#include <concepts>
#include <cstdint>
#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "engine/core/Error.h"
#include "engine/data/Text.h"

namespace Engine {

/// Values by key, walked in the order in which the keys first came.
template <class Key, class Value>
class OrderedMap {
 public:
  using Entry = std::pair<Key, Value>;

  OrderedMap() = default;
  OrderedMap(std::initializer_list<Entry> entries) {
    for (const Entry& entry : entries) Add(entry.first, entry.second);
  }
  OrderedMap(const OrderedMap&) = default;
  OrderedMap(OrderedMap&&) = default;
  OrderedMap& operator=(OrderedMap other) {
    _entries.swap(other._entries);
    _index.swap(other._index);
    return *this;
  }

  size_t size() const { return _entries.size(); }
  bool isEmpty() const { return _entries.empty(); }
  bool Has(const Key& key) const { return Find(key); }

  Value* Find(const Key& key) {
    const size_t place = PlaceOf(key);
    return place == size() ? nullptr : &_entries[place].second;
  }
  const Value* Find(const Key& key) const { return const_cast<OrderedMap*>(this)->Find(key); }
  const Value& At(const Key& key) const {
    if (const Value* found = Find(key)) return *found;
    throw KeyNotFoundError("The map lacks the key");
  }
  Value& At(const Key& key) { return const_cast<Value&>(std::as_const(*this).At(key)); }
  /// The key's value, made at its first use.
  Value& operator[](const Key& key) {
    const size_t place = PlaceOf(key);
    if (place == size()) {
      _entries.emplace_back(key, Value());
      IndexLast();
    }
    return _entries[place].second;
  }

  /// Fails when the key is there already.
  Value& Add(const Key& key, Value value) {
    if (Has(key)) throw DuplicateKeyError("The map has the key already");
    return (*this)[key] = std::move(value);
  }
  bool Remove(const Key& key) {
    const size_t gap = PlaceOf(key);
    if (gap == size()) return false;
    _entries.erase(_entries.begin() + gap);
    IndexAll();
    return true;
  }
  void Reserve(size_t count) { _entries.reserve(count); }
  void Clear() {
    _entries.clear();
    _index.clear();
  }

  // Values may be changed while iterating, keys never.
  auto begin() { return _entries.begin(); }
  auto end() { return _entries.end(); }
  auto begin() const { return _entries.begin(); }
  auto end() const { return _entries.end(); }

  friend bool operator==(const OrderedMap& a, const OrderedMap& b) { return a._entries == b._entries; }

 private:
  /// Up to this many entries, a linear search is faster than building the index.
  static constexpr size_t few = 16;
  static constexpr uint32_t vacant = UINT32_MAX;

  size_t PlaceOf(const Key& key) const {
    if (!_index.empty()) return std::min<size_t>(_index[SlotOf(key)], size());
    size_t place = 0;
    while (place < size() && !(_entries[place].first == key)) ++place;
    return place;
  }
  /// Texts may be keys that a stranger has chosen.
  static uint64_t HashOf(const Key& key) {
    if constexpr (std::same_as<Key, std::string>)
      return SecretHash(key);
    else
      return std::hash<Key>()(key);
  }
  /// Where the index has the key's place, or would put it.
  size_t SlotOf(const Key& key) const {
    constexpr uint64_t scatter = 0x9E3779B97F4A7C15;  // the hash of a number is the number itself
    const size_t last = _index.size() - 1;
    size_t slot = HashOf(key) * scatter >> 32 & last;
    while (_index[slot] != vacant && !(_entries[_index[slot]].first == key)) slot = (slot + 1) & last;
    return slot;
  }
  void IndexLast() {
    if (size() * 2 > _index.size()) return IndexAll();
    _index[SlotOf(_entries.back().first)] = uint32_t(size() - 1);
  }
  void IndexAll() {
    if (size() <= few) return _index.clear();
    _index.assign(std::bit_ceil(size() * 3), vacant);
    for (uint32_t place = 0; place < size(); ++place) _index[SlotOf(_entries[place].first)] = place;
  }

  std::vector<Entry> _entries;
  std::vector<uint32_t> _index;  // places by their key's hash, at most half full; empty while there are few
};

}  // namespace Engine
