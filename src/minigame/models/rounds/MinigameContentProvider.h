#pragma once

#include <optional>

#include "foundation/ILoadable.h"
#include "minigame/framework/MinigameModule.h"
#include "minigame/models/rounds/GameElement.h"

namespace Tandrel {

/// Holds the rounds of a game and hands them out one by one. As it stands, it plays the rounds that it is
/// given. The flow loads it before the game begins.
class MinigameContentProviderBase : public MinigameModule, public ILoadable {
 public:
  Ref<ILoadable> populator;  ///< What gives it its rounds when it is loaded.

  /// With the first target of each round that is handed out.
  Event<GameElementRef> onTargetHandedOut;

  /// A round without a target is left out.
  void AddRound(RoundElements round);
  void ClearRounds();

  /// Of the next round; it stays within 0 and the number of rounds.
  int roundIndex() const { return source()._roundIndex; }
  void roundIndex(int value);
  int roundsCount() const { return int(source()._minigameElementSet.size()); }
  /// Whether the last round has been handed out; never where more are made on demand.
  virtual bool isOutOfRounds() const { return roundIndex() >= roundsCount(); }
  virtual bool isLoadingRounds() const { return false; }
  /// Whether the next round is still on its way: wait before asking for it.
  bool isWaitingForRound() const { return roundIndex() >= roundsCount() && isLoadingRounds(); }

  std::optional<RoundElements> GetRoundElements(int index);
  virtual std::optional<RoundElements> GetNextRoundElements();

  // Of the first target of the latest round, for the reports.
  std::string targetPhonemes() const;
  std::string targetWord() const { return source()._target.gPCText.text(); }
  int targetDifficultyLevel() const { return source()._target.difficultyLevel; }
  float targetDifficultyValue() const { return source()._target.difficultyValue; }

  Task<> LoadAsync() override;
  std::string description() const override { return populator ? populator->description() : ""; }

 private:
  /// Whose rounds these are, for a provider that stands for another one.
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

/// Makes of a round what a game needs, before it is played.
class MinigameContentPostProcessor {
 public:
  virtual ~MinigameContentPostProcessor() = default;
  virtual RoundElements ProcessRoundElements(const RoundElements& roundElements) = 0;
};

}  // namespace Tandrel
