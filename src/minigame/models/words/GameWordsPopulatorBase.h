#pragma once

#include "minigame/models/rounds/MinigameContentProvider.h"
#include "minigame/models/words/MinigameElementBuilder.h"

namespace Tandrel {

/// Fills the content provider on its object with rounds of words. If the object has no provider, it attaches
/// a `DynamicallyLoadedMinigameContentProvider`.
class GameWordsPopulatorBase : public Component, public ILoadable {
 public:
  GameWordsDirectorySource masterSource = OwnGameWords();
  /// Which words may be used. A lesson's step overwrites what it names; without query or step, all words are
  /// used.
  std::optional<GameWordsSearchQuery> query;
  MinigameElementBuilder builder;
  IntReference preloadRoundsCount = 1;
  BoolReference shouldGetGameWordsByDifficultyValue = false;
  FloatReference gameWordDifficultyValue = 0;
  /// A word with too few good decoys gets other words as decoys, instead of being skipped.
  bool hasSpareDecoys = false;
  /// Targets and decoys keep to what has been taught so far, since a query's sets can't tell "ee" from "ea".
  /// Without a curriculum, decoys keep to the query's letters and to the pieces of the words that it allows.
  bool keepsToKnownSpellings = false;
  /// Decoys that differ from the target in one sound are preferred, so that the child must read the whole
  /// word.
  bool prefersNeighbours = false;

  /// Drops all rounds, searches the words and makes the first rounds.
  Task<> LoadAsync() override { return Load(this); }
  std::string description() const override { return "Loading Game Words..."; }
  /// Adds rounds once earlier loads have finished. Does nothing before the first load.
  Task<> LoadMoreAsync(int count) { return LoadMore(this, count); }
  bool isLoading() const { return !_endOfLastLoad.isDone(); }

 protected:
  using Token = std::shared_ptr<BuilderToken>;

  GameWordsPopulatorBase();

  /// Returns whether there is anything to make rounds of.
  virtual bool SearchGameWords() = 0;
  /// The returned task must not use the populator, which may be destroyed before the round is made.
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
