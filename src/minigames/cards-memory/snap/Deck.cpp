#include "minigames/cards-memory/snap/Deck.h"

#include <algorithm>

#include "engine/core/Random.h"

namespace Tandrel::Snap {

GameElementSet MakeDeck(GameElementSet elements, int limit, bool forceSnap) {
  if (elements.empty()) return {};
  Random::Shuffle(elements);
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
