#pragma once

#include <span>
#include <vector>

#include "engine/core/Ref.h"

namespace Engine {
class Image;
}

namespace Tandrel {

/// A game as the zones offer it.
struct GameInfo {
  const char *name, *image, *scene;
  bool isPair = false;  ///< The form for two of a game that has the same picture.

  /// Draws the game's picture on that image's place, and for a pair draws it twice.
  void Show(const Engine::Ref<Engine::Image>& place) const;
};

namespace ZoneGames {

// The games of the friend zone, which a child can play without reading.
std::span<const GameInfo> forFun();
std::span<const GameInfo> forTwo();

/// Every game, for the fun zone.
std::vector<GameInfo> all();

}  // namespace ZoneGames
}  // namespace Tandrel
