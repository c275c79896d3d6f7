#include "literacy/phonics/GPCText.h"

#include <algorithm>
#include <functional>

#include "engine/core/Error.h"
#include "engine/data/Text.h"

namespace Zelmor {
namespace {

constexpr std::u32string_view blanks =
    U" \t\n\v\f\r\u0085\u00A0\u1680\u2000\u2001\u2002\u2003\u2004\u2005\u2006\u2007\u2008\u2009\u200A\u2028"
    U"\u2029\u202F\u205F\u3000";

template <class Write>
std::string Written(const std::vector<GPC>& sequence, Write write) {
  std::string text;
  bool isWordStart = true;
  for (const GPC& gPC : sequence) {
    const bool isSpace = gPC == GPC::space;
    if (!isSpace && !isWordStart) text += '/';
    text += write(gPC);
    isWordStart = isSpace;
  }
  return text;
}

}  // namespace

GPCText::GPCText(std::vector<GPC> sequence) {
  if (!sequence.empty()) _sequence = std::make_shared<const std::vector<GPC>>(std::move(sequence));
}

const std::vector<GPC>& GPCText::sequence() const {
  static const std::vector<GPC> none;
  return _sequence ? *_sequence : none;
}

const GPC& GPCText::operator[](size_t index) const {
  if (index < count()) return sequence()[index];
  throw OutOfRangeError("The text \"" + text() + "\" has no such letters", "index");
}

std::string GPCText::gPCString() const { return Written(sequence(), std::mem_fn(&GPC::gPCString)); }
std::string GPCText::phonemesString() const { return Written(sequence(), std::mem_fn(&GPC::grapheme)); }

std::string GPCText::text() const {
  std::string text;
  for (const GPC& gPC : sequence()) text += gPC.grapheme;
  return text;
}

GPCText GPCText::Parse(std::string_view gPCTextString) {
  if (gPCTextString.empty()) return {};
  std::u32string marked;  // the text with every run of blanks replaced by "/ /"
  for (const char32_t character : CodePoints(gPCTextString)) {
    if (blanks.find(character) == blanks.npos) {
      marked += character;
    } else if (!marked.ends_with(U"/ /")) {
      marked += U"/ /";
    }
  }
  std::vector<GPC> sequence;
  for (const std::string& piece : Split(ToUTF8(marked), "/")) sequence.push_back(GPC::Parse(piece));
  return sequence;
}

GPCText GPCText::Unpronounced(std::string_view word) {
  std::vector<GPC> letters;
  for (const char32_t letter : CodePoints(word)) {
    letters.push_back({ToUTF8({&letter, 1}), PhonemeKey::MISSING});
  }
  return letters;
}

std::vector<GPCText> GPCText::SplitWords(const GPCText& gPCText) {
  std::vector<GPCText> words;
  auto start = gPCText.begin();
  for (;;) {
    const auto end = std::find(start, gPCText.end(), GPC::space);
    words.emplace_back(std::vector(start, end));
    if (end == gPCText.end()) return words;
    start = end + 1;
  }
}

GPCText GPCText::Join(const GPC& separator, const std::vector<GPCText>& values) {
  std::vector<GPC> sequence;
  for (const GPCText& value : values) {
    if (&value != &values.front()) sequence.push_back(separator);
    sequence.insert(sequence.end(), value.begin(), value.end());
  }
  return sequence;
}

}  // namespace Zelmor
