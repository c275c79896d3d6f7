#include "minigames/cards-memory/snap/Deck.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "literacy/phonics/Neighbours.h"

namespace Tandrel::Snap {

/// How easily two words are mixed up. The same first GPC counts most: a child then has to read past the first
/// letter.
static int Likeness(const GameElement& a, const GameElement& b) {
  if (a.gPCText.count() < 2 || b.gPCText.count() < 2) return 0;
  return 2 * (a.gPCText[0] == b.gPCText[0]) + AreNeighbours(a.gPCText, b.gPCText);
}

/// Reorders the elements so that each word is followed by the most similar of the remaining ones.
static void LayAlikeTogether(GameElementSet& elements) {
  for (auto card = elements.begin(); card + 1 != elements.end(); ++card) {
    const auto likeness = [&](const GameElementRef& other) { return Likeness(**card, *other); };
    std::iter_swap(card + 1, std::ranges::max_element(card + 1, elements.end(), {}, likeness));
  }
}

GameElementSet MakeDeck(GameElementSet elements, int limit, bool forceSnap) {
  if (elements.empty()) return {};
  Random::Shuffle(elements);
  LayAlikeTogether(elements);
  elements.resize(forceSnap ? 1 : Random::Range(1, std::min(limit, int(elements.size()) + 1)));
  elements.push_back(elements.back());
  return elements;
}

GameElementSet MakeDeck(const RoundElements& round, int limit, bool forceSnap) {
  GameElementSet elements;
  for (const Target& target : round.targets) elements.push_back(target.target);
  return MakeDeck(std::move(elements), limit, forceSnap);
}

}  // namespace Tandrel::Snap
