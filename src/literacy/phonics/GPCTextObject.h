#pragma once

#include "foundation/collections/CollectionAsset.h"
#include "literacy/phonics/GPCText.h"
#include "literacy/phonics/LetterKey.h"

namespace Zelmor {

/// A text with its sounds that rounds, pages and the components that show it share.
class GPCTextObject : public Asset {
 public:
  GPCText gPCText;

  // What these make belongs to the caller, who ends it with `assets().Release`.
  static Ref<GPCTextObject> Create(GPCText gPCText);
  static Ref<GPCTextObject> Create(PhonemeKey phonemeKey) { return Create(ToGPC(phonemeKey)); }
  static Ref<GPCTextObject> Create(LetterKey letterKey) { return Create(ToGPC(letterKey)); }
  /// One for each GPC of the text.
  static std::vector<Ref<GPCTextObject>> CreateSequenceObjects(const GPCText& gPCText);

  /// The sound under the first letter of its name.
  static GPC ToGPC(PhonemeKey phonemeKey);
  /// Every letter gets the sound A1: it stands for itself, and its cue isn't meant to be shown.
  static GPC ToGPC(LetterKey letterKey);

  std::string gPCString() const { return gPCText.gPCString(); }
  std::string phonemesString() const { return gPCText.phonemesString(); }
  std::string text() const { return gPCText.text(); }
  std::string ToString() const { return gPCText.ToString(); }
  operator const GPCText&() const { return gPCText; }
};

using GPCTextObjectSet = RuntimeSet<Ref<GPCTextObject>>;

}  // namespace Zelmor
