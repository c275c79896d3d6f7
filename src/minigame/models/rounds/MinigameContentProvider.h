#pragma once

#include <optional>

#include "foundation/ILoadable.h"
#include "minigame/framework/MinigameModule.h"
#include "minigame/models/rounds/GameElement.h"

namespace Tandrel {

/// Holds the rounds of a game and hands them out one by one. Used as it is, it plays the rounds given to
/// `AddRound`. The flow loads it before the game begins.
class MinigameContentProviderBase : public MinigameModule, public ILoadable {
 public:
  Ref<ILoadable> populator;  ///< Loaded with the provider, to fill it with rounds.

  /// Raised with the first target of each round that is handed out.
  Event<GameElementRef> onTargetHandedOut;

  /// A round without a target is left out.
  void AddRound(RoundElements round);
  void ClearRounds();

  /// The index of the next round; it stays within 0..`roundsCount`.
  int roundIndex() const { return source()._roundIndex; }
  void roundIndex(int value);
  int roundsCount() const { return int(source()._minigameElementSet.size()); }
  /// Whether the last round has been handed out; never true for a provider that makes rounds on demand.
  virtual bool isOutOfRounds() const { return roundIndex() >= roundsCount(); }
  virtual bool isLoadingRounds() const { return false; }
  /// Whether the next round is still loading; wait before asking for it.
  bool isWaitingForRound() const { return roundIndex() >= roundsCount() && isLoadingRounds(); }

  std::optional<RoundElements> GetRoundElements(int index);
  virtual std::optional<RoundElements> GetNextRoundElements();

  // These describe the first target of the latest round, for analytics.
  std::string targetPhonemes() const;
  std::string targetWord() const { return source()._target.gPCText.text(); }
  int targetDifficultyLevel() const { return source()._target.difficultyLevel; }
  float targetDifficultyValue() const { return source()._target.difficultyValue; }

  Task<> LoadAsync() override;
  std::string description() const override { return populator ? populator->description() : ""; }

 private:
  /// The provider that holds the rounds: this one, unless it stands in for another.
  virtual const MinigameContentProviderBase& source() const { return *this; }
  MinigameContentProviderBase& own() { return const_cast<MinigameContentProviderBase&>(source()); }

  MinigameElementSet _minigameElementSet;
  int _roundIndex = 0;
  GameElement _target;
};

/// Makes each round when it is asked for.
class MinigameContentProvider : public MinigameContentProviderBase {
 public:
  bool isOutOfRounds() const override { return false; }
  std::optional<RoundElements> GetNextRoundElements() override;

 protected:
  virtual MinigameElementSet CreateRoundElements(int count) = 0;
};

/// Turns a round into the form that a game needs, before it is played.
class MinigameContentPostProcessor {
 public:
  virtual ~MinigameContentPostProcessor() = default;
  virtual RoundElements ProcessRoundElements(const RoundElements& roundElements) = 0;
};

}  // namespace Tandrel
