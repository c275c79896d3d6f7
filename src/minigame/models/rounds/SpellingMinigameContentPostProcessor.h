#pragma once

#include "foundation/variables/GenericReference.h"
#include "minigame/models/rounds/MinigameContentProvider.h"
#include "minigame/models/words/IGameWordsDirectorySource.h"

namespace Tandrel {

/// Says what makes two pieces of words count as the same.
struct SpellingEqualityComparer {
  enum class Mode { Grapheme, Phoneme, Either, Both };
  Mode mode = Mode::Either;

  bool Equals(const GPC& a, const GPC& b) const;
  bool HasIntersectingGPCText(const GPCText& a, const GPCText& b) const;
};

/// Takes the words of a round apart: each of their pieces becomes a target, with other pieces as decoys.
class SpellingMinigameContentPostProcessor : public MinigameContentPostProcessor {
 public:
  IntReference decoyCount = 2;
  /// When true, only the first piece gets decoys, and they differ from all pieces of the word.
  bool isDecoysForFirstTargetOnly = true;
  /// The decoys are pieces of this source's words, limited to the round's `knownSpellings`.
  GameWordsDirectorySource gameWordsDatabase = OwnGameWords();

  // While `gameWordsDatabase` is not loaded, the decoys are the first pieces of the words in `decoySet`.
  std::vector<GPCText> decoySet;
  bool isNonRepeatDecoy = true;
  SpellingEqualityComparer::Mode nonRepeatMode = SpellingEqualityComparer::Mode::Either;

  RoundElements ProcessRoundElements(const RoundElements& roundElements) override;

 private:
  std::vector<GPC> DecoysFor(const GPC& piece, const GPCText& word, const KnownSpellings& known) const;
  std::vector<GPC> DecoysFromSet(const GPCText& word) const;
};

}  // namespace Tandrel
