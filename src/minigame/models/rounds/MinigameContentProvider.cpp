#include "minigame/models/rounds/MinigameContentProvider.h"

#include <algorithm>

#include "engine/core/Log.h"

namespace Tandrel {

void MinigameContentProviderBase::AddRound(RoundElements round) {
  if (!round.targets.empty()) own()._minigameElementSet.push_back(std::move(round));
}

void MinigameContentProviderBase::ClearRounds() {
  own()._minigameElementSet.clear();
  roundIndex(0);
}

void MinigameContentProviderBase::roundIndex(int value) {
  own()._roundIndex = std::clamp(value, 0, roundsCount());
}

std::optional<RoundElements> MinigameContentProviderBase::GetRoundElements(int index) {
  if (index < 0 || index >= roundsCount()) {
    Log::Error("Round index is out of bounds.");
    return {};
  }
  const RoundElements round = source()._minigameElementSet[index];
  own()._target = *round.targets.front().target;
  onTargetHandedOut(round.targets.front().target);
  return round;
}

std::optional<RoundElements> MinigameContentProviderBase::GetNextRoundElements() {
  const int index = roundIndex();
  roundIndex(index + 1);
  return GetRoundElements(index);
}

std::string MinigameContentProviderBase::targetPhonemes() const {
  const GPCText& text = source()._target.gPCText;
  return text.isEmpty() ? "" : text[0].gPCString();
}

Task<> MinigameContentProviderBase::LoadAsync() {
  if (!populator) co_return;
  populator->progress = progress;
  co_await populator->LoadAsync();
}

std::optional<RoundElements> MinigameContentProvider::GetNextRoundElements() {
  for (RoundElements& round : CreateRoundElements(1)) AddRound(std::move(round));
  return MinigameContentProviderBase::GetNextRoundElements();
}

}  // namespace Tandrel
