#pragma once

#include <span>
#include <vector>

namespace Tandrel {

/// A game as the zones offer it.
struct GameInfo {
  const char *name, *image, *scene;
};

namespace ZoneGames {

// The friend zone offers these, which a child can play without reading.
std::span<const GameInfo> forFun();
std::span<const GameInfo> forTwo();

/// Those and the reading games, for the fun zone.
std::vector<GameInfo> all();

}  // namespace ZoneGames
}  // namespace Tandrel
