#pragma once

#include "foundation/collections/CollectionAsset.h"
#include "literacy/phonics/GPCText.h"
#include "literacy/phonics/LetterKey.h"

namespace Zelmor {

/// A GPCText as an asset, so that rounds, pages and the components that show it can share it.
class GPCTextObject : public Asset {
 public:
  GPCText gPCText;

  // The caller owns the objects that these make, and frees them with `assets().Release`.
  static Ref<GPCTextObject> Create(GPCText gPCText);
  static Ref<GPCTextObject> Create(PhonemeKey phonemeKey) { return Create(ToGPC(phonemeKey)); }
  static Ref<GPCTextObject> Create(LetterKey letterKey) { return Create(ToGPC(letterKey)); }
  /// Makes one object for each GPC of the text.
  static std::vector<Ref<GPCTextObject>> CreateSequenceObjects(const GPCText& gPCText);

  /// The phoneme with the first letter of its name as the grapheme: "t-th" for TH.
  static GPC ToGPC(PhonemeKey phonemeKey);
  /// The letter with A1 as a placeholder phoneme, whose cue isn't meant to be shown.
  static GPC ToGPC(LetterKey letterKey);

  std::string gPCString() const { return gPCText.gPCString(); }
  std::string phonemesString() const { return gPCText.phonemesString(); }
  std::string text() const { return gPCText.text(); }
  std::string ToString() const { return gPCText.ToString(); }
  operator const GPCText&() const { return gPCText; }
};

using GPCTextObjectSet = RuntimeSet<Ref<GPCTextObject>>;

}  // namespace Zelmor
