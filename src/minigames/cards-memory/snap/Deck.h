#pragma once

#include "minigame/models/rounds/GameElement.h"

namespace Tandrel::Snap {

/// Shuffles the elements and takes some of them, at least one and fewer than `limit`. The last comes twice,
/// so that every deck ends on a snap. Words that are alike follow each other. No elements make no deck.
GameElementSet MakeDeck(GameElementSet elements, int limit, bool forceSnap);
/// The same of a round's targets.
GameElementSet MakeDeck(const RoundElements& round, int limit, bool forceSnap);

}  // namespace Tandrel::Snap
