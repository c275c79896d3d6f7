#include "app-frame/selection/SemirandomSelector.h"

#include <algorithm>

#include "engine/data/Format.h"
#include "engine/device/Preferences.h"
#include "foundation/collections/ListExtensions.h"
#include "foundation/json/JSONUtility.h"

namespace Zelmor {

int FrogLeapSelectionBuilder::GetSelectionIndex(Selection& selection) const {
  const int size = selection.collectionSize;
  int index = Random::Range(0, size);
  if (!selection.usedIndexes.empty()) {
    const auto [least, most] = std::minmax({std::max(randomMin, 0), std::max(randomMax, 0)});
    const int leap = Random::Range(least < size ? least : 0, std::min(most, size - 1));
    index = (selection.usedIndexes.back() + leap) % size;
  }
  selection.usedIndexes = {index};
  return index;
}

std::string FrogLeapSelectionBuilder::ToString(const Selection& selection) const {
  const int last = selection.usedIndexes.empty() ? -1 : selection.usedIndexes.back();
  return Format("Frog Leap:\t\n{{\n\tLast Selected: {0}\n}}", last);
}

std::vector<int> HistoryQueueSelectionBuilder::HeldBack(const Selection& selection) const {
  const std::vector<int>& used = selection.usedIndexes;
  const int most = std::min({usedQueueSize, selection.collectionSize - 1, int(used.size())});
  return {used.end() - std::max(most, 0), used.end()};
}

std::string HistoryQueueSelectionBuilder::ToString(const Selection& selection) const {
  std::string text = "History Queue:\t\n{\n";
  for (const int index : HeldBack(selection)) text += Format("\t{0},\n", index);
  return text + "}";
}

int HistoryQueueSelectionBuilder::GetSelectionIndex(Selection& selection) const {
  std::vector<int>& used = selection.usedIndexes;
  used = HeldBack(selection);
  std::vector<int> available;
  for (int index = 0; index < selection.collectionSize; ++index) {
    if (!Contains(used, index)) available.push_back(index);
  }
  used.push_back(RandomItem(available));
  return used.back();
}

Selection PreferencesStorage::Get(size_t) {
  const JSONNode& stored = Preferences::Get(key());
  try {
    return {JSONUtility::ExtractStrictly<int>(stored["collectionSize"]),
            JSONUtility::ExtractStrictly<std::vector<int>>(stored["usedIndexes"])};
  } catch (const InvalidDataError&) {
    return {};
  }
}

void PreferencesStorage::Put(size_t, const Selection& selection) {
  Preferences::Set(key(), JSONNode::Object()
                              .Set("collectionSize", selection.collectionSize)
                              .Set("usedIndexes", JSONUtility::ToJSON(selection.usedIndexes)));
}

void PreferencesStorage::Clear() { Preferences::Delete(key()); }

Selection RuntimeCacheStorage::Get(size_t list) {
  const Selection* selection = _cache ? _cache->TryGet(list) : nullptr;
  return selection ? *selection : Selection();
}

void RuntimeCacheStorage::Put(size_t list, const Selection& selection) {
  if (!_cache) _cache.emplace(cacheSize);
  _cache->Put(list, selection);
}

int SemirandomSelector::SelectIndex(int collectionSize, size_t list) const {
  if (!collectionSize) throw ArgumentError("Cannot get random item because list is empty");
  Selection selection = storage->Get(list);
  const bool isSound = selection.collectionSize == collectionSize &&
                       std::ranges::all_of(selection.usedIndexes,
                                           [&](int index) { return index >= 0 && index < collectionSize; });
  if (!isSound) selection = {collectionSize};
  const int index = selectionBuilder->GetSelectionIndex(selection);
  storage->Put(list, selection);
  return index;
}

}  // namespace Zelmor
