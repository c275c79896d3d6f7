#include "minigame/models/words/GameWordsPopulator.h"

#include <cmath>

#include "foundation/collections/ListExtensions.h"
#include "minigame/models/MinigameInfo.h"

namespace Tandrel {

bool GameWordsPopulator::SearchGameWords() {
  _builderToken =
      MakeToken(gameWordsDirectory().Search(Allowed(searchParameter)), searchParameter, decoyPopulator);
  return true;
}

Task<RoundElements> GameWordsPopulator::GenerateRoundAsync(const MinigameElementBuilder& builder) {
  return builder.BuildRandomRoundElementsAsync(_builderToken);
}

bool PhonemicAwarenessGameWordsPopulator::SearchGameWords() {
  const GameWordsQuery words{.composition = query.value_or(GameWordsSearchQuery()).GetCompositionalQuery(),
                             .external = searchParameter.GetExternalQuery(),
                             .isCVC = true};
  _builderToken = std::make_shared<BuilderToken>(
      &gameWordsDirectory(), gameWordsDirectory().Search(words),
      BuilderToken::Settings{searchParameter, {}, decoyPopulator, query, hasSpareDecoys});
  return true;
}

bool GameWordsExplicitPopulator::SearchGameWords() {
  if (words.empty()) return false;
  _builderToken = MakeToken(gameWordsDirectory().Search(words), searchParameter);
  return true;
}

Task<RoundElements> GameWordsExplicitPopulator::GenerateRoundAsync(const MinigameElementBuilder& builder) {
  return builder.BuildLinearRoundElementsAsync(_builderToken);
}

bool FirstPhonemeGameWordsPopulator::SearchGameWords() {
  const std::vector<PhonemeKey> whitelist = GetPhonemeWhitelist();
  const bool isLimited = query && !query->mainPhonemes.empty();
  _phonemeKeys.clear();
  for (const PhonemeKey key : isLimited ? query->mainPhonemes : PhonemeKeyUtility::Keys()) {
    if (Contains(whitelist, key) && !Contains(_phonemeKeys, key)) _phonemeKeys.push_back(key);
  }
  _builderToken = DrawFrom(WordsBeginningWith(_phonemeKeys));
  return !_phonemeKeys.empty();
}

FirstPhonemeGameWordsPopulator::Token FirstPhonemeGameWordsPopulator::DrawFrom(GameWords words) const {
  return std::make_shared<BuilderToken>(&gameWordsDirectory(), std::move(words),
                                        BuilderToken::Settings{searchParameter});
}

static Task<RoundElements> About(std::vector<PhonemeKey> sounds, Task<RoundElements> building) {
  RoundElements round = co_await building;
  round.phonemeKeys = std::move(sounds);
  co_return round;
}

/// The familiar ones among the words, for a tutorial; all of them where none is.
static GameWords Familiar(const GameWords& words) {
  GameWords familiar = words;
  std::erase_if(familiar, [](const GameWord* word) { return !word->isFamiliar; });
  return familiar.empty() ? words : familiar;
}

Task<RoundElements> FirstPhonemeGameWordsPopulator::GenerateRoundAsync(
    const MinigameElementBuilder& builder) {
  if (phonemeKeysPerRound < 1 || _builderToken->targetCount() == 0) {
    throw InvalidOperationError("No word that the game allows begins with one of its sounds");
  }
  for (;;) {
    const std::vector<PhonemeKey> sounds = GetRandomPhonemeKeysForRound();
    const GameWords words = WordsBeginningWith(sounds);
    if (words.empty()) continue;
    std::vector<PhonemeKey> inTurn = sounds;
    Random::Shuffle(inTurn);
    const auto info = MinigameBehaviour::Get(scene().handle())->GetModel<MinigameInfo>();
    const Token token = info && info->isOnboardingDue() ? DrawFrom(Familiar(words)) : _builderToken;
    token->TakeInTurn(std::move(inTurn));
    return About(sounds, builder.BuildRandomRoundElementsAsync(token));
  }
}

std::vector<PhonemeKey> FirstPhonemeGameWordsPopulator::GetPhonemeWhitelist() const {
  using enum FirstSoundAnalysis::AnalysisType;
  const auto [hasAudio, hasImage] = searchParameter;
  return gameWordsDirectory().firstSoundAnalysis().GetValidPhonemeKeys(
      hasImage ? (hasAudio ? ImageAndAudio : ImageOnly) : (hasAudio ? AudioOnly : All));
}

std::vector<PhonemeKey> FirstPhonemeGameWordsPopulator::GetRandomPhonemeKeysForRound() const {
  std::vector<PhonemeKey> keys = _phonemeKeys;
  if (int(keys.size()) < phonemeKeysPerRound) return keys;
  Random::Shuffle(keys);
  keys.resize(phonemeKeysPerRound);
  return keys;
}

GameWords FirstPhonemeGameWordsPopulator::WordsBeginningWith(const std::vector<PhonemeKey>& sounds) const {
  GameWordsQuery words{.external = searchParameter.GetExternalQuery()};
  if (shouldUseQueryToLimitTheRest) words = Allowed(searchParameter);
  words.firstSounds = sounds;
  return gameWordsDirectory().Search(words);
}

bool HybridGameWordsPopulator::SearchGameWords() {
  const GameWordsDirectory& directory = gameWordsDirectory();
  _builderTokenA = MakeToken(directory.Search(Allowed(searchParameterA)), searchParameterA, decoyPopulatorA);
  _builderTokenB = MakeToken(directory.Search(Allowed(searchParameterB)), searchParameterB, decoyPopulatorB);
  return true;
}

Task<RoundElements> HybridGameWordsPopulator::GenerateRoundAsync(const MinigameElementBuilder& builder) {
  return builder.BuildRandomRoundElementsAsync(IsNextRoundOfA() ? _builderTokenA : _builderTokenB);
}

bool HybridGameWordsPopulator::IsNextRoundOfA() {
  if (!_builderTokenA->settings().difficultyValue) return Random::Value() < oddsOfAOverB;
  const float aim = gameWordDifficultyValue;  // read once, since the variable may be random
  const auto distance = [&](BuilderToken& words) {
    return std::abs(words.PeekClosestTo(aim).difficultyValue - aim);
  };
  return distance(*_builderTokenA) < distance(*_builderTokenB);
}

}  // namespace Tandrel
