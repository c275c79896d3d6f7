#pragma once

#include "foundation/collections/UniqueRandomizer.h"
#include "minigame/framework/MinigameModule.h"

namespace Tandrel {

class MinigamePlayer;

/// One child at the device. Each write raises its event, also when the value stays the same.
class MinigamePlayerData : public Component {
 public:
  Event<> onInitialize;
  Event<const std::string&> onNameSet;
  Event<int> onScoreSet;
  Event<bool> onInputEnabled;

  const std::string& name() const { return _name; }
  void name(std::string value);
  int score() const { return _score; }
  void score(int value);
  bool isInputEnabled() const { return _isInputEnabled; }
  void isInputEnabled(bool value);
  const Ref<MinigamePlayer>& players() const { return _players; }

  virtual void Initialize(MinigamePlayer& players);
  virtual void ResetPlayer();

 private:
  virtual void OnInputEnabled(bool) {}

  Ref<MinigamePlayer> _players;
  std::string _name;
  int _score = 0;
  bool _isInputEnabled = true;
};

/// The players who share the device, and how many of them play this time. A call with an index that names no
/// player does nothing.
class MinigamePlayer : public MinigameModule {
 public:
  /// All possible players; only the first `playerCount` of them play.
  std::vector<Ref<MinigamePlayerData>> players;
  std::vector<Ref<SceneObject>> spawnPoints;

  Event<int> onPlayerCountSet;

  int playerCount() const { return _playerCount; }
  void playerCount(int value);
  bool isSinglePlayer() const { return _playerCount == 1; }

  /// Nothing for an index past the last player. A player that is not a T is an error.
  template <class T = MinigamePlayerData>
  Ref<T> GetPlayer(size_t index) const {
    return index < players.size() ? Ref<T>(*As<T>(players[index])) : nullptr;
  }
  template <class T = MinigamePlayerData>
  std::vector<Ref<T>> GetPlayers(size_t most = SIZE_MAX) const {
    std::vector<Ref<T>> first(std::min(most, players.size()));
    for (size_t index = 0; index < first.size(); ++index) first[index] = GetPlayer<T>(index);
    return first;
  }
  template <class T = MinigamePlayerData>
  std::vector<Ref<T>> GetPlayingPlayers() const {
    return GetPlayers<T>(std::max(0, _playerCount));
  }
  /// -1 for a player who is not in `players`.
  int GetPlayerIndex(const Ref<MinigamePlayerData>& player) const { return IndexOf(players, player); }

  void SetPlayerId(size_t index, std::string id);
  void SetPlayerScore(size_t index, int value);
  void AddPlayerScore(size_t index, int value);
  void DeductPlayerScore(size_t index, int value) { AddPlayerScore(index, -value); }
  void SetPlayerInputEnabled(size_t index, bool value);
  void SetAllPlayerInputEnabled(bool value);
  void ResetPlayersData();

  /// Nothing for an index past the last spawn point.
  Ref<SceneObject> GetSpawnPoint(size_t index) const;
  Ref<SceneObject> GetRandomSpawnPoint() const;
  /// No point comes again before all others have.
  Ref<SceneObject> GetUniqueRandomSpawnPoint() { return _spawnPointRandomizer.GetUniqueItem(); }

 private:
  void OnEnableModule() override;

  int _playerCount = 1;
  UniqueRandomizer<Ref<SceneObject>> _spawnPointRandomizer{{}, 0};
};

}  // namespace Tandrel
