#include "minigames/search-shooters/i-spy/DOvaContentProvider.h"

#include "app-frame/scenes/BackgroundLoadingPriorityScope.h"
#include "engine/core/Random.h"
#include "literacy/words/GameWordsDirectory.h"
#include "minigame/models/MinigameAdaptiveness.h"
#include "minigame/models/words/GameElementAssetLoader.h"

namespace Tandrel::DOva {

static constexpr int hardest = 10;

template <class T>
static T TakeAt(std::vector<T>& list, int index) {
  T taken = std::move(list[index]);
  list.erase(list.begin() + index);
  return taken;
}

/// Gives each candidate the element of its word, and leaves out those that have no word or no picture. A
/// target gets its element only once that is whole, since it may be in play meanwhile.
static Task<RoundElements> BuildRoundElementAsync(const GameWordsDirectory* words, RoundElements candidates) {
  RoundElements round{candidates.view, {}};
  for (const Ref<DOvaGameTarget>& target : candidates.targets) {
    const GameWord* word = target ? words->Find(target->gameWordKey) : nullptr;
    if (!word) continue;
    const GameElementRef element = MakeGameElement({.gPCText = word->pronunciation});
    element->SetGameWordData(*word);
    if (!co_await GameElementAssetLoader::FetchImageAsync(element, word->key)) continue;
    co_await GameElementAssetLoader::FetchAudioAsync(element, *word);
    if (!target) continue;
    target->gameElement(element);
    round.targets.push_back(target);
  }
  co_return round;
}

Task<> DOvaTargetPopulator::Load(Ref<DOvaTargetPopulator> self) {
  const GameWordsDirectorySource source = self->masterSource;
  if (!source) co_return;
  self->_rounds.clear();
  const BackgroundLoadingPriorityScope priority(LoadingPriority::High);
  co_await source->LoadAsync();
  if (self) co_await AddRound(self);
}

Task<> DOvaTargetPopulator::LoadMore(Ref<DOvaTargetPopulator> self, int count) {
  const BackgroundLoadingPriorityScope priority(LoadingPriority::Low);
  for (; count > 0 && self; --count) co_await AddRound(self);
}

// A view without targets gives way to the next, and after all views the range of difficulties grows.
Task<> DOvaTargetPopulator::AddRound(Ref<DOvaTargetPopulator> self) {
  const GameWordsDirectory* words = self->masterSource ? self->masterSource->data() : nullptr;
  if (!words || self->_environment->targetLayouts.empty()) co_return;
  for (int reach = 2; reach <= hardest; reach += 2) {
    for (size_t tries = self->_environment->views.size(); tries > 0; --tries) {
      RoundElements round = co_await BuildRoundElementAsync(words, self->SetViewAndGameTargetsToLoad(reach));
      if (!self) co_return;
      if (round.targets.empty()) continue;
      self->_rounds.push_back(std::move(round));
      co_return;
    }
  }
}

// A candidate's difficulty lies at most `reach` from the learner's level.
RoundElements DOvaTargetPopulator::SetViewAndGameTargetsToLoad(int reach) {
  if (_unusedViews.empty()) _unusedViews = _environment->views;
  if (_unusedTargetLayouts.empty()) _unusedTargetLayouts = _environment->targetLayouts;
  const int index = Random::Range(0, int(_unusedViews.size()));
  RoundElements round{TakeAt(_unusedViews, index), {}};
  const DOvaGameTargets laidOut =
      TakeAt(_unusedTargetLayouts, index % int(_unusedTargetLayouts.size())).gameTargets;

  const int level = std::clamp(int(MinigameVariables::gamingAdaptiveness->value() * hardest), 0, hardest);
  for (const auto& [target, difficulty] : round.view->viewTargets) {
    const bool suits = difficulty > 0 && std::abs(difficulty - level) <= reach;
    if (suits && std::ranges::count(laidOut, target) > 0) round.targets.push_back(target);
  }
  while (round.targets.size() > mostTargets)
    TakeAt(round.targets, Random::Range(0, int(round.targets.size())));
  return round;
}

std::optional<RoundElements> DOvaContentProvider::GetNextRoundElements() {
  if (_roundIndex >= roundCount() - remainingRoundsThreshold)
    _loading = _populator->LoadMoreAsync(roundsToAdd);
  if (_roundIndex >= roundCount()) return {};
  return _populator->rounds()[_roundIndex++];
}

}  // namespace Tandrel::DOva
