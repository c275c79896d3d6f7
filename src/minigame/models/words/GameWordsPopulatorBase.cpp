#include "minigame/models/words/GameWordsPopulatorBase.h"

#include "app-frame/scenes/BackgroundLoadingPriorityScope.h"
#include "minigame/models/rounds/LessonContent.h"
#include "minigame/steps/TaughtSoFar.h"
#include "progress/LessonPosition.h"

namespace Tandrel {

/// A load's place in the queue, for as long as it lasts. Loads take turns because they draw from one token.
class GameWordsPopulatorBase::Turn {
 public:
  explicit Turn(Ref<GameWordsPopulatorBase> populator)
      : _before(std::exchange(populator->_endOfLastLoad, _end.task())) {}
  ~Turn() { _end.End(); }

  Task<> Begin() const { return _before; }

 private:
  const TaskSource<> _end;
  const Task<> _before;
};

static Task<> Done() { co_return; }

/// In a lesson, a game whose step names no words only shows pictures: it may take any word.
static bool MayAskToRead(const Scene& scene) {
  return !TandrelBackend::LessonPosition::isLessonRunning->value() ||
         LiteracyContentOf(scene).type() == LiteracyContentType::GameWords;
}

GameWordsPopulatorBase::GameWordsPopulatorBase()
    : _destination(Get<MinigameContentProviderBase>()), _endOfLastLoad(Done()) {
  if (!_destination) _destination = Attach<DynamicallyLoadedMinigameContentProvider>();
  _destination->populator = this;
}

Task<> GameWordsPopulatorBase::Load(Ref<GameWordsPopulatorBase> self) {
  const GameWordsDirectorySource source = self->masterSource;
  if (!source) co_return;
  const Turn turn(self);
  const BackgroundLoadingPriorityScope priority(LoadingPriority::High);
  co_await turn.Begin();
  co_await source->LoadAsync();
  if (!self) co_return;

  self->_canLoadMore = false;
  self->_destination->ClearRounds();
  self->FollowLesson();
  self->_knownSpellings = self->SpellingsOfQuery();
  self->builder.gameWordType = source->gameWordType();
  self->_canLoadMore = self->SearchGameWords();

  const int count = self->preloadRoundsCount;
  MinigameElementBuilder builder = self->builder;
  const auto report = [self, total = builder.CalculateTotalElementsToLoad(count)](int step) {
    if (self && self->progress) self->progress(step, total);
  };
  int made = 0;
  report(made);
  builder.onCreate = [&] { report(++made); };
  co_await AddRounds(self, builder, count);
}

Task<> GameWordsPopulatorBase::LoadMore(Ref<GameWordsPopulatorBase> self, int count) {
  if (!self->_canLoadMore) co_return;
  const Turn turn(self);
  co_await turn.Begin();
  const BackgroundLoadingPriorityScope priority(LoadingPriority::Low);
  if (self) co_await AddRounds(self, self->builder, count);
}

Task<> GameWordsPopulatorBase::AddRounds(Ref<GameWordsPopulatorBase> self, MinigameElementBuilder builder,
                                         int count) {
  for (; count > 0 && self->_canLoadMore; --count) {
    RoundElements round = co_await self->GenerateRoundAsync(builder);
    if (!self) co_return;
    round.knownSpellings = self->_knownSpellings;
    self->_destination->AddRound(std::move(round));
  }
}

void GameWordsPopulatorBase::FollowLesson() {
  const LiteracyContent content = LiteracyContentOf(scene());
  if (content.type() == LiteracyContentType::Undefined) return;
  if (!query) query.emplace();
  query->LoadContents(content);
}

KnownSpellings GameWordsPopulatorBase::SpellingsOfQuery() const {
  KnownSpellings known;
  if (!keepsToKnownSpellings) return known;
  if (const std::optional<Taught> taught = Lessons::TaughtSoFar()) {
    for (const GameWord& word : gameWordsDirectory().words()) {
      if (taught->CanRead(word) && taught->CanSoundOut(word.pronunciation)) known.Add(word);
    }
    return known;
  }
  if (!query || query->isEmpty()) return known;
  for (const LetterKey letter : query->allLetters()) known.Add(letter);
  for (const GameWord* word : gameWordsDirectory().Search(Allowed({}))) known.Add(*word);
  return known;
}

const GameWordsDirectory& GameWordsPopulatorBase::gameWordsDirectory() const {
  if (!masterSource->data()) throw ArgumentError("Source is invalid.");
  return *masterSource->data();
}

GameWordsQuery GameWordsPopulatorBase::Allowed(SearchParameter media) const {
  const GameWordsSearchQuery limits = query.value_or(GameWordsSearchQuery());
  return {limits.GetCompositionalQuery(), limits.GetLengthLimitParameter(), media.GetExternalQuery()};
}

GameWordsPopulatorBase::Token GameWordsPopulatorBase::MakeToken(GameWords targets, SearchParameter media,
                                                                DecoyStrategyRef decoys) const {
  if (keepsToKnownSpellings && MayAskToRead(scene())) targets = Lessons::ReadableSoFar(std::move(targets));
  BuilderToken::Settings settings{media, {}, std::move(decoys), query, hasSpareDecoys, _knownSpellings};
  settings.prefersNeighbours = prefersNeighbours;
  if (shouldGetGameWordsByDifficultyValue) settings.difficultyValue = gameWordDifficultyValue;
  return std::make_shared<BuilderToken>(masterSource->data(), std::move(targets), std::move(settings));
}

std::optional<RoundElements> DynamicallyLoadedMinigameContentProvider::GetNextRoundElements() {
  if (roundIndex() >= roundsCount() - remainingRoundsThreshold) {
    Get<GameWordsPopulatorBase>()->LoadMoreAsync(roundsToAdd);
  }
  return MinigameContentProviderBase::GetNextRoundElements();
}

}  // namespace Tandrel
