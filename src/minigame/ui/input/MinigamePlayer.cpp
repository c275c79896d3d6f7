#include "minigame/ui/input/MinigamePlayer.h"

namespace Tandrel {

void MinigamePlayerData::name(std::string value) { onNameSet(_name = std::move(value)); }
void MinigamePlayerData::score(int value) { onScoreSet(_score = value); }

void MinigamePlayerData::isInputEnabled(bool value) {
  _isInputEnabled = value;
  OnInputEnabled(value);
  onInputEnabled(value);
}

void MinigamePlayerData::Initialize(MinigamePlayer& players) {
  _players = players;
  ResetPlayer();
  onInitialize();
}

void MinigamePlayerData::ResetPlayer() {
  name("");
  score(0);
  isInputEnabled(true);
}

void MinigamePlayer::OnEnableModule() {
  _spawnPointRandomizer = {spawnPoints, int(spawnPoints.size())};
  for (const Ref<MinigamePlayerData>& player : players) player->Initialize(*this);
}

void MinigamePlayer::playerCount(int value) {
  if (std::exchange(_playerCount, value) != value) onPlayerCountSet(value);
}

void MinigamePlayer::SetPlayerId(size_t index, std::string id) {
  if (const auto player = GetPlayer(index)) player->name(std::move(id));
}

void MinigamePlayer::SetPlayerScore(size_t index, int value) {
  if (const auto player = GetPlayer(index)) player->score(value);
}

void MinigamePlayer::AddPlayerScore(size_t index, int value) {
  if (const auto player = GetPlayer(index)) player->score(player->score() + value);
}

void MinigamePlayer::SetPlayerInputEnabled(size_t index, bool value) {
  if (const auto player = GetPlayer(index)) player->isInputEnabled(value);
}

void MinigamePlayer::SetAllPlayerInputEnabled(bool value) {
  for (const Ref<MinigamePlayerData>& player : players) player->isInputEnabled(value);
}

void MinigamePlayer::ResetPlayersData() {
  for (const Ref<MinigamePlayerData>& player : players) player->ResetPlayer();
}

Ref<SceneObject> MinigamePlayer::GetSpawnPoint(size_t index) const {
  return index < spawnPoints.size() ? spawnPoints[index] : nullptr;
}

Ref<SceneObject> MinigamePlayer::GetRandomSpawnPoint() const {
  return GetSpawnPoint(Random::Range(0, int(spawnPoints.size())));
}

}  // namespace Tandrel
