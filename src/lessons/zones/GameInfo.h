#pragma once

#include <vector>

namespace Tandrel {

/// A game as the zones offer it.
struct GameInfo {
  const char *name, *image, *scene;
};

namespace ZoneGames {

extern const GameInfo fishing, letterFishing, pictureSnap, wordSnap, fingerDance, fingerDanceRace,
    characterFingerDance, letterFingerDance, rizi, riziForTwo, funPinball, pinball, moles;

/// Those of them that this app has a scene for.
std::vector<GameInfo> Present(std::vector<GameInfo> games);

}  // namespace ZoneGames
}  // namespace Tandrel
