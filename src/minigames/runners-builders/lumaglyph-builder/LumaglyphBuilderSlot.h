#pragma once

#include "literacy/lumaglyph/LumaglyphGPC.h"
#include "minigames/runners-builders/BuilderPiece.h"

namespace Tandrel::LumaglyphBuilder {

/// A slot or a piece. It stands for one half of a GPC: its letters, or the cue of its sound.
class LumaglyphBuilderElement : public BuilderPiece {
 public:
  enum class Kind { Phoneme, Grapheme };

  const Kind kind;
  const GPC gpc;

  /// Whether both are of one kind, and have the same sound or the same letters.
  bool Matches(const LumaglyphBuilderElement& other) const;

 protected:
  LumaglyphBuilderElement(Kind kind, GPC gpc) : kind(kind), gpc(std::move(gpc)) {}
};

/// The place of something that has been taken out of the word. It is a child of that word.
class LumaglyphBuilderSlot : public LumaglyphBuilderElement {
 public:
  const int index;  ///< Of its GPC in the word.

  /// From the moment that its piece is dropped on it; it then takes no other.
  bool isTaken = false;

  /// The piece has arrived, and the word shows that part again.
  void Close();

 protected:
  LumaglyphBuilderSlot(Kind kind, Lumaglyph& word, int index);
  /// Takes the slot's part out of the word, which has it at that place.
  void Open(Rect place);

 private:
  void ShowInWord();

  const Ref<Lumaglyph> _word;
};

/// An empty seat in the boat.
class LumaglyphBuilderPhonemeSlot : public LumaglyphBuilderSlot {
 public:
  LumaglyphBuilderPhonemeSlot(Lumaglyph& word, int index);
};

/// A hole in the hull, out of which a stowaway blinks.
class LumaglyphBuilderGraphemeSlot : public LumaglyphBuilderSlot {
 public:
  LumaglyphBuilderGraphemeSlot(Lumaglyph& word, int index);
};

}  // namespace Tandrel::LumaglyphBuilder
