#pragma once

#include "foundation/ILoadable.h"
#include "minigame/framework/MinigameModule.h"
#include "minigame/models/words/IGameWordsDirectorySource.h"
#include "minigames/search-shooters/i-spy/DOvaEnvironment.h"

namespace Tandrel::DOva {

/// A view, and the targets that stand in the room meanwhile.
struct RoundElements {
  Ref<DOvaView> view;
  DOvaGameTargets targets;
};

/// Makes rounds from the room: each view once before any comes again, with the targets that suit the
/// learner's skill.
class DOvaTargetPopulator : public Component, public ILoadable {
 public:
  static constexpr int mostTargets = 12;

  explicit DOvaTargetPopulator(const Ref<DOvaEnvironment>& environment) : _environment(environment) {}

  GameWordsDirectorySource masterSource = OwnGameWords();

  /// None of them is empty.
  const std::vector<RoundElements>& rounds() const { return _rounds; }

  /// Loads the words, and makes the first round.
  Task<> LoadAsync() override { return Load(this); }
  Task<> LoadMoreAsync(int count) { return LoadMore(this, count); }
  std::string description() const override { return "Loading targets..."; }

 private:
  static Task<> Load(Ref<DOvaTargetPopulator> self);
  static Task<> LoadMore(Ref<DOvaTargetPopulator> self, int count);
  static Task<> AddRound(Ref<DOvaTargetPopulator> self);
  RoundElements SetViewAndGameTargetsToLoad(int reach);

  const Ref<DOvaEnvironment> _environment;
  std::vector<Ref<DOvaView>> _unusedViews;
  std::vector<DOvaTargetLayout> _unusedTargetLayouts;
  std::vector<RoundElements> _rounds;
};

/// Hands out the rounds of the populator on its object, and has more made before they run out.
class DOvaContentProvider : public MinigameModule {
 public:
  int remainingRoundsThreshold = 1, roundsToAdd = 1;

  /// Whether the next round is still being made.
  bool isWaitingForRound() const { return _roundIndex >= roundCount() && _loading && !_loading->isDone(); }
  /// Nothing when none is ready.
  std::optional<RoundElements> GetNextRoundElements();

 private:
  int roundCount() const { return int(_populator->rounds().size()); }

  const Ref<DOvaTargetPopulator> _populator = Get<DOvaTargetPopulator>();
  std::optional<Task<>> _loading;
  int _roundIndex = 0;
};

}  // namespace Tandrel::DOva
