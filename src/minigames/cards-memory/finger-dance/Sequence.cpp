#include "minigames/cards-memory/finger-dance/Sequence.h"

#include "foundation/collections/ListExtensions.h"

namespace Tandrel::FingerDance {

void Sequence::Setup(int elementCount) {
  _elementCount = elementCount;
  _entries.clear();
  _source.clear();
  while (count() < minimumCount) AddEntry();
}

void Sequence::AddEntry() {
  const auto candidates = [this] {
    std::vector<int> others = _source;
    if (!_entries.empty()) std::erase(others, _entries.back());
    return others;
  };
  if (candidates().empty()) {
    _source.clear();
    for (int index = 0; index < _elementCount; ++index) _source.push_back(index);
  }
  const std::vector<int> next = candidates();
  _entries.push_back(RandomItem(next));
  std::erase(_source, _entries.back());
}

void Sequence::SubtractEntry() {
  if (count() <= minimumCount) return;
  if (!Contains(_source, _entries.back())) _source.push_back(_entries.back());
  _entries.pop_back();
}

int Sequence::operator[](int position) const { return ItemAt(_entries, position); }

}  // namespace Tandrel::FingerDance
