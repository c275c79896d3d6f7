#include "minigame/models/words/BuilderToken.h"

#include "foundation/collections/ListExtensions.h"
#include "literacy/phonics/Neighbours.h"
#include "literacy/phonics/PhonicsUtility.h"

namespace Tandrel {

BuilderToken::BuilderToken(const GameWordsDirectory* source, GameWords targets, Settings settings)
    : _source(source), _targets(std::move(targets)), _settings(std::move(settings)) {
  if (!source || source->words().empty()) throw ArgumentError("Source is invalid.");
}

const GameWord* BuilderToken::TryPullRandomTarget() {
  RefillIfEmpty();
  const GameWord* closest = PeekClosestDifficultyValue();
  const GameWord* word = Pull(closest ? IndexOf(_pool, closest) : PickIndex());
  if (Contains(_blacklist, word)) return nullptr;
  for (const GameWord* confusing : _source->Search(word->confusingImages)) _blacklist.push_back(confusing);
  _latest = word;
  OfferDecoysFor(*word);
  return word;
}

const GameWord* BuilderToken::TryPullFrontTarget() {
  RefillIfEmpty();
  const GameWord* word = Pull(0);
  OfferDecoysFor(*word);
  return word;
}

const GameWord* BuilderToken::PeekClosestDifficultyValue() {
  return _settings.difficultyValue ? &PeekClosestTo(*_settings.difficultyValue) : nullptr;
}

const GameWord& BuilderToken::PeekClosestTo(float difficultyValue) {
  RefillIfEmpty();
  return GetGameWordWithClosestDifficultyValue(_pool, difficultyValue);
}

const GameWord* BuilderToken::TryPullRandomDecoy() {
  if (_target && _settings.hasSpareDecoys) {
    if (_decoysPool.empty()) OfferSpares(_targets);
    if (_decoysPool.empty()) OfferSpares(Readable(_source->Search(GameWordsQuery())));
    if (_decoysPool.empty()) OfferSpares(_source->Search(GameWordsQuery()));
  }
  if (_decoysPool.empty()) return nullptr;
  std::swap(PickDecoy(), _decoysPool.back());
  return _pulledDecoys.emplace_back(TakeLast(_decoysPool));
}

void BuilderToken::RefillIfEmpty() {
  if (_pool.empty()) _pool = _targets;
}

int BuilderToken::PickIndex() {
  std::vector<int> offered;
  for (size_t tried = 0; offered.empty() && tried < _firstSounds.size(); ++tried) {
    const PhonemeKey sound = _firstSounds[_turn++ % _firstSounds.size()];
    const auto isWanted = [=](const GameWord* word) {
      return FirstPhonemeComparer::Compare(sound, word->pronunciation);
    };
    if (std::ranges::none_of(_pool, isWanted))
      std::ranges::copy_if(_targets, std::back_inserter(_pool), isWanted);
    for (int index = 0; index < int(_pool.size()); ++index) {
      if (isWanted(_pool[index])) offered.push_back(index);
    }
  }
  const int count = int(offered.empty() ? _pool.size() : offered.size()), pick = Random::Range(0, count);
  const auto indexAt = [&](int place) { return offered.empty() ? place : offered[place]; };
  // When the words begin anew, the next one stands in for the latest.
  const bool isRepeated = count > 1 && _pool[indexAt(pick)] == _latest;
  return indexAt(isRepeated ? (pick + 1) % count : pick);
}

const GameWord* BuilderToken::Pull(int index) {
  if (_pool.empty()) throw OutOfRangeError("No word fits what the game asks for");
  const GameWord* word = _pool[index];
  _pool.erase(_pool.begin() + index);
  return word;
}

void BuilderToken::OfferDecoysFor(const GameWord& target) {
  if (!_settings.decoyPopulator) return;
  _target = &target;
  _pulledDecoys.clear();
  _decoysPool = Readable(_settings.decoyPopulator->ProvideDecoySelection(target, *_source, _settings.query));
}

void BuilderToken::OfferSpares(GameWords words) {
  std::erase_if(words, [&](const GameWord* word) {
    return !_settings.decoyPopulator->CanStandBeside(*_target, *word) || Contains(_pulledDecoys, word);
  });
  _decoysPool = std::move(words);
}

const GameWord*& BuilderToken::PickDecoy() {
  if (!_settings.prefersNeighbours) return RandomItem(_decoysPool);
  const auto others = std::ranges::partition(_decoysPool, [&](const GameWord* word) {
    return AreNeighbours(word->pronunciation, _target->pronunciation);
  });
  const int neighbourCount = int(others.begin() - _decoysPool.begin());
  return neighbourCount > 0 ? _decoysPool[Random::Range(0, neighbourCount)] : RandomItem(_decoysPool);
}

GameWords BuilderToken::Readable(GameWords decoys) const {
  if (!_settings.decoyPopulator->isWritten()) return decoys;
  std::erase_if(decoys, [&](const GameWord* word) { return !_settings.knownSpellings.CanRead(*word); });
  return decoys;
}

}  // namespace Tandrel
