#pragma once

#include "app-frame/selection/SemirandomSelector.h"
#include "foundation/variables/GenericReference.h"
#include "minigame/framework/MinigameModule.h"
#include "minigame/models/rounds/GameElement.h"
#include "teamplay/rooms/NetworkProperty.h"

namespace Tandrel::Multiplayer {

/// The rounds of a game, and how far this device has come through them.
class IGameContentRepository : public MinigameModule {
 public:
  const MinigameElementSet& gameElementSet() const { return _gameElementSet; }
  int maxRoundCount() const { return int(_gameElementSet.size()); }
  int currentRoundIndex() const { return _currentRoundIndex; }
  void currentRoundIndex(int value) { _currentRoundIndex = std::clamp(value, 0, maxRoundCount()); }
  bool isOutOfRounds() const { return _currentRoundIndex >= maxRoundCount(); }

  virtual void CreateRoundElements(int count) = 0;

  // These answer nothing where there is no such round.
  const RoundElements* GetRoundElements(int index) const;
  const Target* GetFirstTarget(int index) const;
  const RoundElements* currentRoundElement() const { return GetRoundElements(_currentRoundIndex); }
  const Target* currentRoundElementFirstTarget() const { return GetFirstTarget(_currentRoundIndex); }
  /// Answers the current round and steps past it.
  const RoundElements* GetNextRoundElements();

 protected:
  MinigameElementSet _gameElementSet;

 private:
  int _currentRoundIndex = 0;
};

/// The master client draws the rounds as keys and publishes them; every device builds the same elements of
/// them. A key is an enumeration's number.
class NetworkGameContentRepository : public IGameContentRepository {
 public:
  NetworkGameContentRepository();

  IntReference targetPerRound = 1, decoyPerRound = 0;
  bool isDecoysForFirstTargetOnly = true;
  SemirandomSelector semirandomSelector;

  /// Does nothing unless this is the master client.
  void CreateRoundElements(int count) override;

 protected:
  /// What there is to draw from.
  virtual std::vector<int> sourceKeys() const = 0;
  virtual GameElementRef CreateGameElement(int key) const = 0;

 private:
  JSONNode GenerateRound() const;
  JSONNode GenerateDecoys(int target) const;
  void CreateRoundElementsRPC();
  RoundElements BuildRound(const JSONNode& keys) const;

  const Ref<NetworkView> _view = Attach<NetworkView>();
  RoomNetworkProperty<std::string> _roundKeysAllJson{"__gcr_rkA"}, _roundKeysBufferJson{"__gcr_rkB"};
  JSONNode::Elements _roundKeysAll;
};

/// Rounds of the sounds' friends.
class NetworkCharacterGameContentRepository : public NetworkGameContentRepository {
  std::vector<int> sourceKeys() const override;
  GameElementRef CreateGameElement(int key) const override;
};

}  // namespace Tandrel::Multiplayer
