#pragma once

#include "foundation/variables/GenericReference.h"
#include "minigame/models/words/DecoyPopulatorStrategy.h"

namespace Tandrel {

/// The bag from which rounds draw their words: each once, until all have had their turn. It serves one
/// round at a time.
class BuilderToken {
 public:
  struct Settings {
    SearchParameter searchParameter;
    /// When set, the word whose difficulty is nearest to this value is drawn instead of a random one.
    std::optional<FloatReference> difficultyValue;
    DecoyStrategyRef decoyPopulator;
    std::optional<GameWordsSearchQuery> query;  ///< The query that the decoys keep to.
    /// Where good decoys run out, other targets stand in, and after them any words.
    bool hasSpareDecoys = false;
    /// Written decoys keep to these spellings, unless no other word is left.
    KnownSpellings knownSpellings;
    /// Of the decoys on offer, those that differ from the target in one sound are drawn first.
    bool prefersNeighbours = false;
  };

  /// Throws for a directory that is missing or empty.
  BuilderToken(const GameWordsDirectory* source, GameWords targets, Settings settings);

  const Settings& settings() const { return _settings; }
  int targetCount() const { return int(_targets.size()); }

  /// From now on random targets begin with these sounds in turn, since few words begin with some sounds. Each
  /// sound then goes through its own words.
  void TakeInTurn(std::vector<PhonemeKey> firstSounds) { _firstSounds = std::move(firstSounds); }
  /// Returns nothing when the drawn word's picture could be confused with an earlier target of this round.
  const GameWord* TryPullRandomTarget();
  const GameWord* TryPullFrontTarget();
  /// Nothing when words aren't drawn by difficulty.
  const GameWord* PeekClosestDifficultyValue();
  const GameWord& PeekClosestTo(float difficultyValue);
  /// Draws a decoy for the target that was drawn last; nothing when there are no more.
  const GameWord* TryPullRandomDecoy();
  void RoundReset() { _blacklist.clear(); }

 private:
  void RefillIfEmpty();
  int PickIndex();
  const GameWord* Pull(int index);
  void OfferDecoysFor(const GameWord& target);
  void OfferSpares(GameWords words);
  const GameWord*& PickDecoy();
  GameWords Readable(GameWords decoys) const;

  const GameWordsDirectory* _source;
  GameWords _targets;
  Settings _settings;

  GameWords _pool, _blacklist;
  std::vector<PhonemeKey> _firstSounds;
  size_t _turn = 0;
  const GameWord *_latest = nullptr, *_target = nullptr;
  GameWords _decoysPool, _pulledDecoys;
};

}  // namespace Tandrel
