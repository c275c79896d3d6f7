#pragma once

namespace Tandrel {

/// A game as the zones offer it.
struct GameInfo {
  const char *name, *image, *scene;
};

namespace ZoneGames {

extern const GameInfo fishing, letterFishing, pictureSnap, wordSnap, fingerDance, fingerDanceRace,
    characterFingerDance, letterFingerDance, letterFingerDanceRace, rizi, riziForTwo, funPinball, pinball,
    moles;

}  // namespace ZoneGames
}  // namespace Tandrel
