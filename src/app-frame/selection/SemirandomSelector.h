#pragma once

#include "engine/core/Asset.h"
#include "foundation/collections/LFUObjectCache.h"

namespace Zelmor {

/// What is remembered of the picks from one list.
struct Selection {
  int collectionSize = 0;
  std::vector<int> usedIndexes;  ///< The latest last.
};

/// A rule by which items follow each other.
class SelectionBuilder : public Asset {
 public:
  /// The next index; the rule also decides what to remember.
  virtual int GetSelectionIndex(Selection& selection) const = 0;
  /// What the rule remembers, for those who look for a fault.
  virtual std::string ToString(const Selection& selection) const = 0;
};

/// Jumps forward from the last pick, at least `randomMin` and fewer than `randomMax` items, and round again.
class FrogLeapSelectionBuilder : public SelectionBuilder {
 public:
  int randomMin = 0, randomMax = 0;
  int GetSelectionIndex(Selection& selection) const override;
  std::string ToString(const Selection& selection) const override;
};

/// Picks at random, but none of the latest few.
class HistoryQueueSelectionBuilder : public SelectionBuilder {
 public:
  int usedQueueSize = 0;
  int GetSelectionIndex(Selection& selection) const override;
  std::string ToString(const Selection& selection) const override;

 private:
  std::vector<int> HeldBack(const Selection& selection) const;
};

/// Keeps selections between picks.
class SelectionStorage : public Asset {
 public:
  virtual Selection Get(size_t list) = 0;
  virtual void Put(size_t list, const Selection& selection) = 0;
  virtual void Clear() = 0;
};

/// Remembers one list on this device, under the asset's own name.
class PreferencesStorage : public SelectionStorage {
 public:
  Selection Get(size_t list) override;
  void Put(size_t list, const Selection& selection) override;
  void Clear() override;

 private:
  std::string key() const { return "Semirandom : " + name(); }
};

/// Remembers the latest lists until the run ends.
class RuntimeCacheStorage : public SelectionStorage {
 public:
  int cacheSize = 20;  ///< How many; set it before the first pick.

  Selection Get(size_t list) override;
  void Put(size_t list, const Selection& selection) override;
  void Clear() override { _cache.reset(); }

 private:
  std::optional<LFUObjectCache<size_t, Selection>> _cache;
};

/// Picks the next item of a list so that it feels random but doesn't repeat itself, also after a new start.
struct SemirandomSelector {
  Ref<SelectionBuilder> selectionBuilder;
  Ref<SelectionStorage> storage;

  /// Lists with the same items count as one.
  template <class List>
  auto SelectItem(const List& list) const {
    size_t identity = list.size();
    for (const auto& item : list) identity = identity * 31 + std::hash<std::decay_t<decltype(item)>>()(item);
    return list[size_t(SelectIndex(int(list.size()), identity))];
  }

 private:
  int SelectIndex(int collectionSize, size_t list) const;
};

}  // namespace Zelmor
