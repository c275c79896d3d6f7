#pragma once

#include "minigame/models/rounds/MinigameContentProvider.h"
#include "minigame/models/words/MinigameElementBuilder.h"

namespace Tandrel {

/// Fills the provider on its object with rounds of words, one round after another. Where there is no provider
/// yet, it brings one that asks for more while the game goes on.
class GameWordsPopulatorBase : public Component, public ILoadable {
 public:
  GameWordsDirectorySource masterSource = OwnGameWords();
  /// What a lesson's step asks for is laid over it. Without either, all words are played with.
  std::optional<GameWordsSearchQuery> query;
  MinigameElementBuilder builder;
  IntReference preloadRoundsCount = 1;
  BoolReference shouldGetGameWordsByDifficultyValue = false;
  FloatReference gameWordDifficultyValue = 0;
  /// A word with too few good decoys gets others, instead of being passed over.
  bool hasSpareDecoys = false;
  /// Targets and decoys keep to what has been taught so far, since a query's sets can't tell "ee" from "ea".
  /// Without a curriculum, decoys keep to the query's letters and to the pieces of the words that it allows.
  bool keepsToKnownSpellings = false;
  /// Decoys that differ from the target in one sound come before the others, so that all of it must be read.
  bool prefersNeighbours = false;

  /// Begins anew: searches the words and makes the first rounds.
  Task<> LoadAsync() override { return Load(this); }
  std::string description() const override { return "Loading Game Words..."; }
  /// After those asked for earlier. Does nothing before the first load.
  Task<> LoadMoreAsync(int count) { return LoadMore(this, count); }
  bool isLoading() const { return !_endOfLastLoad.isDone(); }

 protected:
  using Token = std::shared_ptr<BuilderToken>;

  GameWordsPopulatorBase();

  /// Answers whether there is anything to make rounds of.
  virtual bool SearchGameWords() = 0;
  /// What it answers must not lean on the populator, which may go before the round is made.
  virtual Task<RoundElements> GenerateRoundAsync(const MinigameElementBuilder& builder) = 0;

  const GameWordsDirectory& gameWordsDirectory() const;
  /// The words that the query allows and that come with these media.
  GameWordsQuery Allowed(SearchParameter media) const;
  Token MakeToken(GameWords targets, SearchParameter media, DecoyStrategyRef decoys = {}) const;

 private:
  class Turn;

  static Task<> Load(Ref<GameWordsPopulatorBase> self);
  static Task<> LoadMore(Ref<GameWordsPopulatorBase> self, int count);
  static Task<> AddRounds(Ref<GameWordsPopulatorBase> self, MinigameElementBuilder builder, int count);
  void FollowLesson();
  KnownSpellings SpellingsOfQuery() const;

  Ref<MinigameContentProviderBase> _destination;
  KnownSpellings _knownSpellings;
  bool _canLoadMore = false;
  Task<> _endOfLastLoad;
};

/// Has its populator make more rounds whenever only a few are left.
class DynamicallyLoadedMinigameContentProvider : public MinigameContentProviderBase {
 public:
  IntReference remainingRoundsThreshold = 1;
  IntReference roundsToAdd = 1;

  bool isOutOfRounds() const override { return false; }
  bool isLoadingRounds() const override { return Get<GameWordsPopulatorBase>()->isLoading(); }
  std::optional<RoundElements> GetNextRoundElements() override;
};

}  // namespace Tandrel
