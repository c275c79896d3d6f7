#pragma once

#include "engine/core/Asset.h"
#include "foundation/collections/LFUObjectCache.h"

namespace Zelmor {

/// What is remembered of the picks from one list.
struct Selection {
  int collectionSize = 0;
  std::vector<int> usedIndexes;  ///< The indexes picked lately, oldest first.
};

/// The rule by which a SemirandomSelector picks the next item.
class SelectionBuilder : public Asset {
 public:
  /// Returns the next index and updates the selection's history.
  virtual int GetSelectionIndex(Selection& selection) const = 0;
  /// The history as text, for debugging.
  virtual std::string ToString(const Selection& selection) const = 0;
};

/// Leaps forward from the last pick by at least `randomMin` and fewer than `randomMax` items, wrapping round.
class FrogLeapSelectionBuilder : public SelectionBuilder {
 public:
  int randomMin = 0, randomMax = 0;
  int GetSelectionIndex(Selection& selection) const override;
  std::string ToString(const Selection& selection) const override;
};

/// Picks at random, but none of the last `usedQueueSize` picks.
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

/// Keeps the selection of a single list in the Preferences, under the asset's name, so that it outlasts the
/// run.
class PreferencesStorage : public SelectionStorage {
 public:
  Selection Get(size_t list) override;
  void Put(size_t list, const Selection& selection) override;
  void Clear() override;

 private:
  std::string key() const { return "Semirandom : " + name(); }
};

/// Keeps the selections of the lists used last, until the run ends.
class RuntimeCacheStorage : public SelectionStorage {
 public:
  int cacheSize = 20;  ///< How many lists are remembered. Set it before the first pick.

  Selection Get(size_t list) override;
  void Put(size_t list, const Selection& selection) override;
  void Clear() override { _cache.reset(); }

 private:
  std::optional<LFUObjectCache<size_t, Selection>> _cache;
};

/// Picks the next item of a list so that the order feels random but has no early repeats.
struct SemirandomSelector {
  Ref<SelectionBuilder> selectionBuilder;
  Ref<SelectionStorage> storage;

  /// Lists with the same items in the same order share one history.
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
