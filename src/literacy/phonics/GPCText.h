#pragma once

#include <memory>
#include <vector>

#include "literacy/phonics/GraphemePhonemeCorrespondence.h"

namespace Zelmor {

/// A word or phrase as letters with their sounds, written "c-c/a-a1/t-t s-s/a-a1/t-t". Copies share the
/// sequence, which never changes.
class GPCText {
 public:
  GPCText() = default;
  GPCText(std::vector<GPC> sequence);
  GPCText(GPC gPC) : GPCText(std::vector{std::move(gPC)}) {}

  const std::vector<GPC>& sequence() const;
  size_t count() const { return sequence().size(); }
  bool isEmpty() const { return !_sequence; }
  const GPC& operator[](size_t index) const;
  auto begin() const { return sequence().begin(); }
  auto end() const { return sequence().end(); }

  std::string gPCString() const;
  std::string ToString() const { return gPCString(); }
  /// The graphemes with slashes between them: "c/a/t s/a/t".
  std::string phonemesString() const;
  /// The plain text: "cat sat".
  std::string text() const;

  /// Never fails: a part that isn't "grapheme-phoneme" becomes a grapheme with the phoneme NONE.
  static GPCText Parse(std::string_view gPCTextString);
  /// For a word of unknown pronunciation: one GPC for each letter, all with the phoneme MISSING.
  static GPCText Unpronounced(std::string_view word);
  /// Cuts at the spaces: one more word than there are spaces, some perhaps empty.
  static std::vector<GPCText> SplitWords(const GPCText& gPCText);
  static GPCText Join(const GPC& separator, const std::vector<GPCText>& values);

  friend bool operator==(const GPCText& a, const GPCText& b) { return a.sequence() == b.sequence(); }

 private:
  std::shared_ptr<const std::vector<GPC>> _sequence;  // nothing when empty
};

}  // namespace Zelmor

template <>
struct std::hash<Zelmor::GPCText> {
  size_t operator()(const Zelmor::GPCText& text) const { return std::hash<std::string>()(text.gPCString()); }
};
