#include "minigame/models/words/DecoyPopulatorStrategy.h"

#include "foundation/collections/ListExtensions.h"
#include "literacy/phonics/PhonicsUtility.h"
#include "minigame/models/words/GameElementAssetLoader.h"

namespace Tandrel {

namespace {

CompositionalQuery SharingASoundWith(const GameWord& target) {
  return {SoundsOf(target.pronunciation), {}, PhonemeKeyUtility::Keys(), LetterKeyUtility::Keys()};
}

Task<GameElementRef> Build(GameElementRef element, const GameWord* word, SearchParameter media) {
  const bool isWhole = co_await GameElementAssetLoader::FetchMediaAsync(element, word, media);
  co_return isWhole ? element : nullptr;
}

}  // namespace

bool DecoyPopulatorStrategy::CanStandBeside(const GameWord& target, const GameWord& word) const {
  if (&word == &target || (_media.hasAudio && !word.hasAudio)) return false;
  if (PhonicsUtility::GetSounds(word.pronunciation) == PhonicsUtility::GetSounds(target.pronunciation))
    return false;
  return !_media.hasImage || (word.hasImage && !Contains(target.confusingImages, word.key));
}

Task<GameElementRef> DecoyPopulatorStrategy::TryBuildDecoyAsync(const GameWord& word) const {
  return Build(MakeGameElement({.gPCText = _isWritten ? word.pronunciation : GPCText()}), &word, _media);
}

GameWords DecoyPopulatorStrategy::Search(const GameWord& target, const GameWordsDirectory& directory,
                                         GameWordsQuery query) const {
  GameWords found = directory.Search(query);
  std::erase_if(found, [&](const GameWord* word) { return !CanStandBeside(target, *word); });
  return found;
}

GameWords WordOrAudioDecoyPopulatorStrategy::ProvideDecoySelection(
    const GameWord& target, const GameWordsDirectory& directory,
    const std::optional<GameWordsSearchQuery>& query) const {
  const GPCText& text = target.pronunciation;
  const int length = int(CodePoints(text.text()).size());
  GameWordsQuery alike{{SoundsOf(text), LettersOf(text), PhonemeKeyUtility::Keys(), LetterKeyUtility::Keys()},
                       LengthLimitParameter::LimitByLetterCount(length - 2, length + 2)};
  if (query && !query->isEmpty()) {
    alike.composition.fillerPhonemes = query->allPhonemes();
    if (!query->allLetters().empty()) alike.composition.fillerLetters = query->allLetters();
  }

  GameWords found = Search(target, directory, alike);
  const auto others = std::ranges::stable_partition(
      found, [&](const GameWord* word) { return FirstPhonemeComparer::Compare(text, word->pronunciation); });
  if (others.begin() - found.begin() > 2) found.erase(others.begin(), others.end());
  return found;
}

GameWords ImageDecoyPopulatorStrategy::ProvideDecoySelection(
    const GameWord& target, const GameWordsDirectory& directory,
    const std::optional<GameWordsSearchQuery>& query) const {
  if (!query) return Search(target, directory, {});
  const int length = int(target.pronunciation.count());
  return Search(target, directory,
                {.composition = SharingASoundWith(target),
                 .length = LengthLimitParameter::LimitByPhonemeCount(length - 1, length + 1),
                 .firstSounds = PhonemeKeyFlags{target.pronunciation[0].phoneme}});
}

GameWords PhonemicAwarenessDecoyBuilder::ProvideDecoySelection(
    const GameWord& target, const GameWordsDirectory& directory,
    const std::optional<GameWordsSearchQuery>&) const {
  GameWords candidates = Search(target, directory, {.composition = SharingASoundWith(target), .isCVC = true});
  Random::Shuffle(candidates);
  const PhonemeSequence sounds = PhonicsUtility::GetSounds(target.pronunciation);
  GameWords selection;
  for (size_t place = 0; place < std::min<size_t>(sounds.size(), 3); ++place) {
    const auto found = std::ranges::find(candidates, sounds[place], [&](const GameWord* word) {
      return PhonicsUtility::GetSounds(word->pronunciation)[place];
    });
    if (found != candidates.end()) selection.push_back(*found);
  }
  return selection;
}

}  // namespace Tandrel
