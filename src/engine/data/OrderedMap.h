#pragma once

#include <memory>
#include <unordered_map>
#include <utility>
#include <vector>

#include "engine/core/Error.h"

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
  OrderedMap(const OrderedMap& other) : _entries(other._entries) { IndexFrom(0); }
  OrderedMap(OrderedMap&&) = default;
  OrderedMap& operator=(OrderedMap other) {
    _entries.swap(other._entries);
    _places.swap(other._places);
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
      IndexFrom(place);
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
    if (_places) _places->erase(key);
    _entries.erase(_entries.begin() + gap);
    IndexFrom(gap);
    return true;
  }
  void Clear() {
    _entries.clear();
    _places.reset();
  }

  // Change values on the way, never keys.
  auto begin() { return _entries.begin(); }
  auto end() { return _entries.end(); }
  auto begin() const { return _entries.begin(); }
  auto end() const { return _entries.end(); }

  friend bool operator==(const OrderedMap& a, const OrderedMap& b) { return a._entries == b._entries; }

 private:
  using Places = std::unordered_map<Key, size_t>;

  /// Up to so many entries are searched faster than an index is made.
  static constexpr size_t few = 8;

  size_t PlaceOf(const Key& key) const {
    if (_places) {
      const auto place = _places->find(key);
      return place == _places->end() ? size() : place->second;
    }
    size_t place = 0;
    while (place < size() && !(_entries[place].first == key)) ++place;
    return place;
  }
  void IndexFrom(size_t start) {
    if (size() <= few) return _places.reset();
    if (!_places) {
      _places = std::make_unique<Places>();
      start = 0;
    }
    for (size_t i = start; i < size(); ++i) (*_places)[_entries[i].first] = i;
  }

  std::vector<Entry> _entries;
  std::unique_ptr<Places> _places;  // only of many entries: most maps are short
};

}  // namespace Engine
