#include "minigames/search-shooters/assessment/words/WordLadder.h"
#include "foundation/collections/ListExtensions.h"
#include "literacy/phonics/Neighbours.h"
#include "minigames/search-shooters/assessment/office/Elements.h"

namespace Tandrel::ReadingAssessor {

constexpr int lastTaughtLevel = 7;
constexpr size_t picturesInRound = 6;

static bool BeginAlike(const GameWord& a, const GameWord& b) { return a.key.front() == b.key.front(); }
static bool AreLookalikes(const GameWord& a, const GameWord& b) {
  return BeginAlike(a, b) && AreNeighbours(a.pronunciation, b.pronunciation);
}

WordLadder::WordLadder(const GameWordsDirectory& directory, int rungs) : _rungs(rungs) {
  for (const Word& word : directory.words()) {
    if (word.hasAudio && word.difficultyLevel <= lastTaughtLevel) _words.push_back(&word);
  }
  std::ranges::stable_sort(_words, {}, &Word::difficultyValue);
}

MinigameElementSet WordLadder::CreateRoundElements(int count) {
  MinigameElementSet rounds;
  for (; count > 0; --count, ++_rung) {
    if (const auto round = Climb()) rounds.push_back({.targets = {*round}});
  }
  return rounds;
}

// From a random place on the rung, the nearest word that makes a round.
std::optional<Target> WordLadder::Climb() {
  const int count = int(_words.size()), rung = std::min(_rung, _rungs - 1);
  const int start = Random::Range(count * rung / _rungs, count * (rung + 1) / _rungs);
  for (int step = 1; step <= 2 * count; ++step) {
    const int index = start + (step % 2 ? -step / 2 : step / 2);
    if (index < 0 || index >= count || Contains(_used, _words[index])) continue;
    const Word& word = *_words[index];
    const auto round = hasPictureRounds && _rung % 2 ? WithPictures(word) : WithNeighbour(word);
    if (!round) continue;
    _used.push_back(&word);
    return round;
  }
  return {};
}

std::optional<Target> WordLadder::WithNeighbour(const Word& word) {
  GameWords neighbours;
  for (const Word* other : _words) {
    if (other->difficultyLevel <= word.difficultyLevel && !Contains(_used, other) &&
        AreLookalikes(word, *other))
      neighbours.push_back(other);
  }
  if (neighbours.empty()) return {};
  const Word* neighbour = _used.emplace_back(RandomItem(neighbours));
  return Target{SpokenWord(word), {SpokenWord(*neighbour)}};
}

std::optional<Target> WordLadder::WithPictures(const Word& word) {
  if (!word.hasImage) return {};
  GameWords others = _words, chosen{&word};
  Random::Shuffle(others);
  std::ranges::stable_partition(others, [&](const Word* other) { return BeginAlike(word, *other); });
  std::ranges::stable_partition(others, [&](const Word* other) { return AreLookalikes(word, *other); });
  for (const Word* other : others) {
    const auto isLike = [&](const Word* it) {
      return it == other || Contains(it->confusingImages, other->key);
    };
    if (chosen.size() < picturesInRound && other->hasImage && std::ranges::none_of(chosen, isLike))
      chosen.push_back(other);
  }
  if (chosen.size() < picturesInRound || !AreLookalikes(word, *chosen[1]) || !BeginAlike(word, *chosen[2]))
    return {};

  Target round{PicturedWord(word)};
  for (const Word* decoy : chosen | std::views::drop(1)) round.decoys.push_back(PicturedWord(*decoy));
  return round;
}

}  // namespace Tandrel::ReadingAssessor
