#pragma once

#include <algorithm>

#include "engine/core/Asset.h"
#include "engine/core/Error.h"
#include "foundation/Names.h"

namespace Tandrel::Multiplayer {

/// A fixed list whose values are also found by a key of their own. Of several with one key, the first counts.
template <class Key, class Value>
class Directory : public Asset {
 public:
  std::vector<Value> list;

  int Count() const { return int(list.size()); }
  bool Has(int index) const { return index >= 0 && index < Count(); }
  const Value& Item(int index) const {
    if (!Has(index)) throw OutOfRangeError("The directory has no such place", "index");
    return list[size_t(index)];
  }
  /// Nothing when no value has the key.
  const Value* Item(const Key& key) const {
    const auto found =
        std::ranges::find(list, key, [this](const Value& value) { return KeyProvider(value); });
    return found == list.end() ? nullptr : &*found;
  }
  bool ContainsKey(const Key& key) const { return Item(key); }
  std::vector<Key> Keys() const {
    std::vector<Key> keys;
    for (const Value& value : list) keys.push_back(KeyProvider(value));
    return keys;
  }

 protected:
  virtual Key KeyProvider(const Value& value) const = 0;
};

}  // namespace Tandrel::Multiplayer
