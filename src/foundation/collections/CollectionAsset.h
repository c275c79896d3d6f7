#pragma once

#include "engine/core/Asset.h"
#include "engine/data/OrderedMap.h"
#include "foundation/collections/CheckedList.h"

namespace Zelmor {

/// A collection that components of all scenes share. It keeps its items for the whole run, so whoever needs
/// it empty clears it first. An index or key that isn't there throws.
template <class Items>
class CollectionAsset : public Asset {
 public:
  Items items;
};

// Filled while the app runs. `ListExtensions` has what a queue and a stack need.
template <class T>
using RuntimeSet = CollectionAsset<CheckedList<T>>;
template <class T>
using RuntimeQueue = CollectionAsset<CheckedQueue<T>>;
template <class T>
using RuntimeStack = CollectionAsset<CheckedList<T>>;
template <class Key, class Value>
using RuntimeDictionary = CollectionAsset<OrderedMap<Key, Value>>;

// Filled by the content.
template <class T>
using GenericList = CollectionAsset<CheckedList<T>>;
template <class T>
using GenericArray = CollectionAsset<CheckedList<T>>;
template <class Key, class Value>
using GenericDictionary = CollectionAsset<OrderedMap<Key, Value>>;

}  // namespace Zelmor
