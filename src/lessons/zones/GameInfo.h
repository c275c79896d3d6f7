#pragma once

#include <span>
#include <vector>

namespace Tandrel {

/// A game as the zones offer it.
struct GameInfo {
  const char *name, *image, *scene;
};

namespace ZoneGames {

// The games of the friend zone, which a child can play without reading.
std::span<const GameInfo> forFun();
std::span<const GameInfo> forTwo();

/// Every game, for the fun zone.
std::vector<GameInfo> all();

}  // namespace ZoneGames
}  // namespace Tandrel
