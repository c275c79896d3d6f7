#pragma once

#include "minigame/models/rounds/GameElement.h"

namespace Tandrel::Snap {

/// Makes a deck of at least one and fewer than `limit` random elements, or of just one with `forceSnap`. The
/// last is added a second time, so that every deck ends on a snap. Similar words follow each other. Without
/// elements the deck is empty.
GameElementSet MakeDeck(GameElementSet elements, int limit, bool forceSnap);
/// Makes the deck from the round's targets.
GameElementSet MakeDeck(const RoundElements& round, int limit, bool forceSnap);

}  // namespace Tandrel::Snap
