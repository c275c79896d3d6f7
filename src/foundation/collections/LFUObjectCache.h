#pragma once

#include "engine/data/Format.h"
#include "engine/data/OrderedMap.h"
#include "foundation/Names.h"

namespace Zelmor {

/// A cache of at most `cacheSize` entries. Despite its name, it drops the entry that was put in longest ago,
/// however often that was read.
template <class Key, class Value>
class LFUObjectCache {
 public:
  explicit LFUObjectCache(int cacheSize) : _cacheSize(cacheSize) {}

  const Value& Get(const Key& key) const {
    if (const Value* found = TryGet(key)) return *found;
    throw KeyNotFoundError("Key does not exist in the cache!");
  }
  const Value* TryGet(const Key& key) const { return _entries.Find(key); }

  void Put(const Key& key, Value value) {
    _entries.Remove(key);
    _entries.Add(key, std::move(value));
    if (int(_entries.size()) > _cacheSize) _entries.Remove(Key(_entries.begin()->first));
  }
  void Clear() { _entries.Clear(); }

  std::string ToString() const {
    std::string text;
    for (const auto& [key, value] : _entries) text += Format("Key:\t{0}\nValue:\t{1}\n", key, value);
    return text;
  }

 private:
  const int _cacheSize;
  OrderedMap<Key, Value> _entries;
};

}  // namespace Zelmor
