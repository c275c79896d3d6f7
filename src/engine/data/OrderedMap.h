#pragma once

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

  size_t size() const { return _entries.size(); }
  bool isEmpty() const { return _entries.empty(); }
  bool Has(const Key& key) const { return _places.contains(key); }

  Value* Find(const Key& key) {
    const auto place = _places.find(key);
    return place == _places.end() ? nullptr : &_entries[place->second].second;
  }
  const Value* Find(const Key& key) const { return const_cast<OrderedMap*>(this)->Find(key); }
  const Value& At(const Key& key) const {
    if (const Value* found = Find(key)) return *found;
    throw KeyNotFoundError("The map lacks the key");
  }
  Value& At(const Key& key) { return const_cast<Value&>(std::as_const(*this).At(key)); }
  /// The key's value, made at its first use.
  Value& operator[](const Key& key) {
    const auto [place, isNew] = _places.try_emplace(key, _entries.size());
    if (isNew) _entries.emplace_back(key, Value());
    return _entries[place->second].second;
  }

  /// Fails when the key is there already.
  Value& Add(const Key& key, Value value) {
    if (Has(key)) throw DuplicateKeyError("The map has the key already");
    return (*this)[key] = std::move(value);
  }
  bool Remove(const Key& key) {
    const auto found = _places.find(key);
    if (found == _places.end()) return false;
    const size_t gap = found->second;
    _places.erase(found);
    _entries.erase(_entries.begin() + gap);
    for (size_t i = gap; i < _entries.size(); ++i) _places[_entries[i].first] = i;
    return true;
  }
  void Clear() {
    _entries.clear();
    _places.clear();
  }

  // Change values on the way, never keys.
  auto begin() { return _entries.begin(); }
  auto end() { return _entries.end(); }
  auto begin() const { return _entries.begin(); }
  auto end() const { return _entries.end(); }

  friend bool operator==(const OrderedMap& a, const OrderedMap& b) { return a._entries == b._entries; }

 private:
  std::vector<Entry> _entries;
  std::unordered_map<Key, size_t> _places;
};

}  // namespace Engine
