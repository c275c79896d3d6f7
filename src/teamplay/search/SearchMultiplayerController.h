#pragma once

#include "teamplay/games/GameFlow.h"
#include "teamplay/games/NetworkScreenPositionPoints.h"
#include "teamplay/games/NetworkTargets.h"

namespace Tandrel::Multiplayer {

/// The rules of the search: five rounds, each of which ends when anybody taps any of its targets. Every
/// device follows the flow; the master client also does each phase's work, and a new one does it again.
class SearchMultiplayerController : public MinigameModule {
 public:
  static constexpr int roundCount = 5;
  static inline const std::vector<std::string> phases{"gameStart", "roundSetup", "roundStart", "roundEnd",
                                                      "gameEnd"};

  SearchMultiplayerController();

  /// How long the master client leaves for the welcome, the end of a round and the ending.
  float gameStartSeconds = 3, roundEndSeconds = 3, gameEndSeconds = 6;
  /// A finger on this device has touched a target of the open round.
  Event<Ref<GameTarget>> onTapped;

  /// The rounds that have been set up so far.
  int roundIndex() const { return _roundIndex; }

 private:
  void OnEnableModule() override;
  void OnDisableModule() override { _room.RemoveCallbackTarget(); }
  void OnFrame() override;

  void OnRoundSetupVisit();
  void EvaluateCorrectEvent();
  bool IsIn(std::string_view phase) const;

  void LeadPhase();
  Routine StartGame();
  Routine SetUpRound();
  Routine EndRound();
  Routine EndGame();
  Routine ClearTargets();

  Needs<IGameFlow> _gameFlow{*this};
  Needs<IGameContentRepository> _gameContentRepository{*this};
  Needs<NetworkTargets> _networkTargets{*this};
  Needs<NetworkScreenPositionPoints> _points{*this};
  const Ref<NetworkView> _view = Attach<NetworkView>();
  InRoomCallbacksListener _room;
  RoutineHandle _leading;
  int _roundIndex = 0, _endedRound = 0;
  double _lastTap = 0, _askedAt = 0;
};

}  // namespace Tandrel::Multiplayer
