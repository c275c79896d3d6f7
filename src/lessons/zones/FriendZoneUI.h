#pragma once

#include <span>

#include "engine/drawing/Visual.h"
#include "foundation/Names.h"
#include "lessons/zones/GameInfo.h"

namespace Tandrel::FriendZones {

/// The friends' cabin, where each of them holds up a game and those for two hang on the wall, a page at a
/// time. The sun in the window sinks with the share of the day's time that is used.
class GameListUI : public Visual {
 public:
  GameListUI(std::span<const GameInfo> games, std::span<const GameInfo> gamesForTwo, float shareUsed);

  Event<GameInfo> onChosen;

 private:
  void TurnPage(int pages);
  void ShowRow(size_t first, size_t end);
  void ShowWall(size_t first, size_t end);
  void AddCard(Spot spot, const GameInfo& game);

  const std::span<const GameInfo> _games, _gamesForTwo;
  Ref<SceneObject> _floor, _row, _wall;
};

enum class UnavailabilityType { NoLessonDone, SessionComplete };

/// The cabin without games: they are still presents, or the friends are asleep. The way leads to the lessons,
/// unless the ship rests.
class UnavailableUI : public Visual {
 public:
  explicit UnavailableUI(UnavailabilityType type);

 private:
  void AddPresents();
  void AddBeds();
  void AddHelm(const std::string& reason, const std::string& audioKey);
};

}  // namespace Tandrel::FriendZones
