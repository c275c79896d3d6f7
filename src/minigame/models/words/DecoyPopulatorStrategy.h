#pragma once

#include "engine/core/Task.h"
#include "literacy/words/GameWordsDirectory.h"
#include "minigame/models/rounds/GameElement.h"
#include "minigame/models/words/GameWordsSearchQuery.h"

namespace Tandrel {

/// Chooses the wrong answers that stand beside a word, and says how they are shown.
class DecoyPopulatorStrategy {
 public:
  virtual ~DecoyPopulatorStrategy() = default;

  /// The words that are good decoys for this one; never the word itself.
  virtual GameWords ProvideDecoySelection(const GameWord& target, const GameWordsDirectory& directory,
                                          const std::optional<GameWordsSearchQuery>& query) const = 0;
  /// Whether the word may be a decoy for the target at all: it has the media needed, and neither sounds like
  /// the target nor has a picture that could be confused with it.
  bool CanStandBeside(const GameWord& target, const GameWord& word) const;
  /// Whether the decoys are shown as text, which the learner has to read.
  bool isWritten() const { return _isWritten; }
  /// Nothing when the word's picture or recording can't be loaded.
  Task<GameElementRef> TryBuildDecoyAsync(const GameWord& word) const;

 protected:
  DecoyPopulatorStrategy(bool isWritten, SearchParameter media) : _isWritten(isWritten), _media(media) {}

  /// The words that match the query and for which `CanStandBeside` holds.
  GameWords Search(const GameWord& target, const GameWordsDirectory& directory, GameWordsQuery query) const;

 private:
  const bool _isWritten;
  const SearchParameter _media;
};

/// Written words that share sounds and letters with the target. If more than two of them begin with its first
/// sound, only those.
class WordOrAudioDecoyPopulatorStrategy : public DecoyPopulatorStrategy {
 public:
  explicit WordOrAudioDecoyPopulatorStrategy(bool isSpoken = false)
      : DecoyPopulatorStrategy(true, {.hasAudio = isSpoken}) {}

  GameWords ProvideDecoySelection(const GameWord& target, const GameWordsDirectory& directory,
                                  const std::optional<GameWordsSearchQuery>& query) const override;
};

/// Pictures of words that begin like the target and are about as long; without a query, any pictures. A game
/// says the word of a wrong one that is chosen.
class ImageDecoyPopulatorStrategy : public DecoyPopulatorStrategy {
 public:
  ImageDecoyPopulatorStrategy() : DecoyPopulatorStrategy(false, {.hasAudio = true, .hasImage = true}) {}

  GameWords ProvideDecoySelection(const GameWord& target, const GameWordsDirectory& directory,
                                  const std::optional<GameWordsSearchQuery>& query) const override;
};

/// For a word like "cat": one such word with its first sound, one with its second and one with its third,
/// each written, shown and spoken.
class PhonemicAwarenessDecoyBuilder : public DecoyPopulatorStrategy {
 public:
  PhonemicAwarenessDecoyBuilder() : DecoyPopulatorStrategy(true, {.hasAudio = true, .hasImage = true}) {}

  GameWords ProvideDecoySelection(const GameWord& target, const GameWordsDirectory& directory,
                                  const std::optional<GameWordsSearchQuery>& query) const override;
};

using DecoyStrategyRef = std::shared_ptr<const DecoyPopulatorStrategy>;

}  // namespace Tandrel
