#include "literacy/phonics/GPCText.h"

#include <algorithm>
#include <functional>

#include "engine/core/Error.h"

namespace Zelmor {
namespace {

constexpr std::string_view blanks = " \t\n\v\f\r";
constexpr std::string_view separators = "/ \t\n\v\f\r";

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
  std::vector<GPC> sequence;
  for (;;) {
    const size_t end = gPCTextString.find_first_of(separators);
    sequence.push_back(GPC::Parse(gPCTextString.substr(0, end)));
    if (end == gPCTextString.npos) return sequence;
    size_t next = end + 1;
    if (gPCTextString[end] != '/') {
      sequence.push_back(GPC::space);
      next = std::min(gPCTextString.find_first_not_of(blanks, end), gPCTextString.size());
    }
    gPCTextString.remove_prefix(next);
  }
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
