#pragma once

#include "minigame/models/words/GameWordsPopulatorBase.h"

namespace Tandrel {

/// Rounds of any words that the query allows.
class GameWordsPopulator : public GameWordsPopulatorBase {
 public:
  SearchParameter searchParameter{.hasAudio = true};
  DecoyStrategyRef decoyPopulator;

 protected:
  bool SearchGameWords() override;
  Task<RoundElements> GenerateRoundAsync(const MinigameElementBuilder& builder) override;

  Token _builderToken;
};

/// Rounds of words like "cat" and "ship": a consonant, a vowel and a consonant to the ear.
class PhonemicAwarenessGameWordsPopulator : public GameWordsPopulator {
 private:
  bool SearchGameWords() override;
};

/// Rounds of the words of a list, in their order and over again, without decoys.
class GameWordsExplicitPopulator : public GameWordsPopulatorBase {
 public:
  std::vector<std::string> words;  ///< Words that the source doesn't know are left out.
  SearchParameter searchParameter{.hasAudio = true};

 private:
  bool SearchGameWords() override;
  Task<RoundElements> GenerateRoundAsync(const MinigameElementBuilder& builder) override;

  Token _builderToken;
};

/// Each round is about a few of the query's main sounds, and its words begin with them in turn.
class FirstPhonemeGameWordsPopulator : public GameWordsPopulatorBase {
 public:
  SearchParameter searchParameter{.hasAudio = true, .hasImage = true};
  IntReference phonemeKeysPerRound = 1;
  /// When true, the whole word must match the query, not only its first sound.
  bool shouldUseQueryToLimitTheRest = false;

  /// The sounds with which enough words begin; empty until the populator has loaded.
  const std::vector<PhonemeKey>& phonemeKeys() const { return _phonemeKeys; }

 private:
  bool SearchGameWords() override;
  Task<RoundElements> GenerateRoundAsync(const MinigameElementBuilder& builder) override;
  std::vector<PhonemeKey> GetPhonemeWhitelist() const;
  std::vector<PhonemeKey> GetRandomPhonemeKeysForRound() const;
  GameWords WordsBeginningWith(const std::vector<PhonemeKey>& sounds) const;
  Token DrawFrom(GameWords words) const;

  std::vector<PhonemeKey> _phonemeKeys;
  Token _builderToken;  // of the whole game; a tutorial draws from familiar words
};

/// Rounds of two kinds, A and B, such as words to read and pictures to name. The kind is random, or when
/// words are drawn by difficulty, the one whose next word suits the learner better.
class HybridGameWordsPopulator : public GameWordsPopulatorBase {
 public:
  SearchParameter searchParameterA, searchParameterB;
  DecoyStrategyRef decoyPopulatorA, decoyPopulatorB;
  float oddsOfAOverB = .5f;

 private:
  bool SearchGameWords() override;
  Task<RoundElements> GenerateRoundAsync(const MinigameElementBuilder& builder) override;
  bool IsNextRoundOfA();

  Token _builderTokenA, _builderTokenB;
};

}  // namespace Tandrel
