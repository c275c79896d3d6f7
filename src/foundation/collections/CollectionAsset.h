#pragma once

#include "engine/core/Asset.h"
#include "engine/data/OrderedMap.h"
#include "foundation/collections/CheckedList.h"

namespace Zelmor {

/// A collection that components of all scenes share. It keeps its items for the whole run, so a scene that
/// needs it empty clears it first. A missing index or key throws.
template <class Items>
class CollectionAsset : public Asset {
 public:
  Items items;
};

// These are filled while the app runs. `ListExtensions.h` has `TakeFirst` and `TakeLast` for queue and stack.
template <class T>
using RuntimeSet = CollectionAsset<CheckedList<T>>;
template <class T>
using RuntimeQueue = CollectionAsset<CheckedQueue<T>>;
template <class T>
using RuntimeStack = CollectionAsset<CheckedList<T>>;
template <class Key, class Value>
using RuntimeDictionary = CollectionAsset<OrderedMap<Key, Value>>;

// These are filled where the asset is defined.
template <class T>
using GenericList = CollectionAsset<CheckedList<T>>;
template <class T>
using GenericArray = CollectionAsset<CheckedList<T>>;
template <class Key, class Value>
using GenericDictionary = CollectionAsset<OrderedMap<Key, Value>>;

}  // namespace Zelmor
