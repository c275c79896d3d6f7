#include "teamplay/games/GameContentRepository.h"

#include "minigame/models/rounds/MinigameContentFactory.h"

namespace Tandrel::Multiplayer {

static std::string RoundKeysText(const JSONNode::Elements& rounds) {
  return JSONNode().Set("rounds", rounds).ToJSONText();
}

const RoundElements* IGameContentRepository::GetRoundElements(int index) const {
  return index >= 0 && index < maxRoundCount() ? &_gameElementSet[size_t(index)] : nullptr;
}

const Target* IGameContentRepository::GetFirstTarget(int index) const {
  const RoundElements* round = GetRoundElements(index);
  return round && !round->targets.empty() ? &round->targets.front() : nullptr;
}

const RoundElements* IGameContentRepository::GetNextRoundElements() {
  const RoundElements* round = currentRoundElement();
  currentRoundIndex(_currentRoundIndex + 1);
  return round;
}

NetworkGameContentRepository::NetworkGameContentRepository() {
  _view->On("CreateRoundElementsRPC", this, &NetworkGameContentRepository::CreateRoundElementsRPC);
}

void NetworkGameContentRepository::CreateRoundElements(int count) {
  NetworkUtilities::RunIfMasterClient([&] {
    JSONNode::Elements batch;
    for (int i = 0; i < count; ++i) batch.push_back(GenerateRound());
    std::ranges::copy(batch, std::back_inserter(_roundKeysAll));
    _roundKeysAllJson.value(RoundKeysText(_roundKeysAll));
    _roundKeysBufferJson.value(RoundKeysText(batch));
    _view->CallAll("CreateRoundElementsRPC");
  });
}

JSONNode NetworkGameContentRepository::GenerateRound() const {
  JSONNode targets = JSONNode::Array();
  for (int i = 0; i < targetPerRound; ++i) {
    const int target = semirandomSelector.SelectItem(sourceKeys());
    const bool hasDecoys = i == 0 || !isDecoysForFirstTargetOnly;
    targets.Add(JSONNode()
                    .Set("target", target)
                    .Set("decoys", hasDecoys ? GenerateDecoys(target) : JSONNode::Array()));
  }
  return JSONNode().Set("targets", targets);
}

JSONNode NetworkGameContentRepository::GenerateDecoys(int target) const {
  const std::vector<int> keys = sourceKeys();
  JSONNode decoys = JSONNode::Array();
  if (keys.size() < 2) return decoys;
  while (int(decoys.elements().size()) < decoyPerRound) {
    if (const int key = semirandomSelector.SelectItem(keys); key != target) decoys.Add(key);
  }
  return decoys;
}

// A latecomer finds all batches in the room at its first call, so each call builds whatever is lacking.
void NetworkGameContentRepository::CreateRoundElementsRPC() {
  const JSONNode::Elements rounds = JSONNode::Parse(_roundKeysAllJson.value())["rounds"].elements();
  while (_gameElementSet.size() < rounds.size())
    _gameElementSet.push_back(BuildRound(rounds[_gameElementSet.size()]));
  if (rounds.size() > _roundKeysAll.size()) _roundKeysAll = rounds;
}

RoundElements NetworkGameContentRepository::BuildRound(const JSONNode& keys) const {
  const std::vector<int> known = sourceKeys();
  const auto elementOf = [&](const JSONNode& key) {
    if (!std::ranges::count(known, key.integer())) throw InvalidDataError("The round has an unknown key");
    return CreateGameElement(key.integer());
  };
  RoundElements round;
  for (const JSONNode& target : keys["targets"].elements()) {
    round.targets.push_back({elementOf(target["target"])});
    for (const JSONNode& decoy : target["decoys"].elements())
      round.targets.back().decoys.push_back(elementOf(decoy));
  }
  return round;
}

std::vector<int> NetworkCharacterGameContentRepository::sourceKeys() const {
  std::vector<int> keys;
  for (const PhonemeKey key : PhonemeKeyUtility::Keys()) keys.push_back(int(key));
  return keys;
}

GameElementRef NetworkCharacterGameContentRepository::CreateGameElement(int key) const {
  return MinigameContentFactory::CreateGameElement(PhonemeKey(key));
}

}  // namespace Tandrel::Multiplayer
