#pragma once

#include <algorithm>
#include <optional>

#include "literacy/phonics/GPCText.h"
#include "minigame/framework/MinigameModule.h"

namespace Tandrel {

/// The places of a word that is being built. Each place can be filled once, by a piece equal to its own.
template <class Piece>
class WordSlots {
 public:
  WordSlots() = default;
  explicit WordSlots(std::vector<Piece> pieces) : _pieces(std::move(pieces)), _isFilled(_pieces.size()) {}

  const std::vector<Piece>& pieces() const { return _pieces; }
  int filledCount() const { return int(std::ranges::count(_isFilled, true)); }
  bool Takes(const Piece& piece, int index) const {
    return index >= 0 && index < int(_pieces.size()) && !_isFilled[index] && _pieces[index] == piece;
  }
  /// Fills `place`, or if none is given the first place that takes the piece. Returns the place filled.
  std::optional<int> TryFill(const Piece& piece, std::optional<int> place) {
    for (int index = 0; index < int(_pieces.size()); ++index) {
      if (index != place.value_or(index) || !Takes(piece, index)) continue;
      _isFilled[index] = true;
      return index;
    }
    return {};
  }

 private:
  std::vector<Piece> _pieces;
  std::vector<bool> _isFilled;
};

/// A word that the learner builds from its pieces, letters and sound together.
class MinigameGPCBuilder : public MinigameModule {
 public:
  Event<GPC> onGPCAdded;

  const GPCText& gpcText() const { return _gpcText; }
  /// Begins anew with this word.
  void gpcText(GPCText word);
  bool isWordGuessComplete() const { return _slots.filledCount() >= int(_gpcText.count()); }

  /// Whether that place would take the piece.
  bool EvaluateGPC(const GPC& gpc, int index) const { return _slots.Takes(gpc, index); }
  /// Fills `gpcIndex`, or if none is given the first place that takes the piece. Returns the place filled.
  std::optional<int> TryAddGPC(const GPC& gpc, std::optional<int> gpcIndex = {});

 private:
  GPCText _gpcText;
  WordSlots<GPC> _slots;
};

/// A word whose letters and whose sounds' cues the learner puts in place one by one.
class MinigameLumaglyphBuilder : public MinigameModule {
 public:
  // The second argument is the place that has been filled.
  Event<PhonemeKey, int> onPhonemeInfoAdded;
  Event<std::string, int> onGraphemeInfoAdded;

  /// Begins anew with this word.
  void SetWord(const GPCText& word);
  /// The places of the word that have a cue; a silent letter has none.
  std::vector<int> phonemePlaces() const;
  /// The cues at those places.
  std::vector<PhonemeKey> phonemeInfos() const;
  const std::vector<std::string>& graphemeInfos() const { return _graphemes.pieces(); }
  int phonemeRightGuessCount() const { return _phonemes.filledCount(); }
  int graphemeRightGuessCount() const { return _graphemes.filledCount(); }

  // Both fill `index`, or for none or -1 the first place that takes the piece. They return the place filled.
  std::optional<int> TryAddPhoneme(PhonemeKey phoneme, std::optional<int> index = {});
  std::optional<int> TryAddGrapheme(const std::string& grapheme, std::optional<int> index = {});

 private:
  WordSlots<PhonemeKey> _phonemes;
  WordSlots<std::string> _graphemes;
};

}  // namespace Tandrel
