#include "library/database/Lexicon.h"

#include <algorithm>

#include "engine/core/Error.h"
#include "engine/data/Text.h"

namespace TandrelDatabase::LibraryBook::Document {

static std::string WithStraightApostrophes(std::string_view text) { return Replace(text, "’", "'"); }

/// Changes only A to Z, so that every character keeps its byte position.
static std::string LowerASCII(std::string text) {
  for (char& letter : text) {
    if (letter >= 'A' && letter <= 'Z') letter += 'a' - 'A';
  }
  return text;
}

std::string WordStrippingUtility::StripNonAlphabetCharactersAndToLowerCase(std::string_view text) {
  std::string bare = LowerASCII(WithStraightApostrophes(text));
  std::erase_if(bare, [](char letter) { return (letter < 'a' || letter > 'z') && letter != '\''; });
  return bare;
}

GPCText WordStrippingUtility::Unstrip(const GPCText& strippedPronunciations, std::string_view originalWord) {
  const std::string word = WithStraightApostrophes(originalWord), lower = LowerASCII(word);
  std::vector<GPC> sequence;
  size_t done = 0;
  for (const GPC& gpc : strippedPronunciations) {
    const size_t place = lower.find(LowerASCII(gpc.grapheme), done);
    if (place == std::string::npos)
      throw OutOfRangeError(strippedPronunciations.ToString() + " doesn't spell " + word, "originalWord");
    if (place > done) sequence.push_back({word.substr(done, place - done)});
    sequence.push_back({word.substr(place, gpc.grapheme.size()), gpc.phoneme});
    done = place + gpc.grapheme.size();
  }
  if (done < word.size()) sequence.push_back({word.substr(done)});
  return sequence;
}

static std::vector<DialectElement::PronunciationElement> ReadPronunciations(const XElement& dialect,
                                                                            std::string_view name) {
  std::vector<DialectElement::PronunciationElement> read;
  for (const XElement* entry : dialect.Elements(name))
    read.push_back({entry->text(), GPCText::Parse(entry->Attribute("pronunciation"))});
  return read;
}

DialectElement::DialectElement(const XElement& element, std::shared_ptr<const DialectElement> fallbackDialect)
    : code(element.Attribute("code")),
      processedPronunciations(ReadPronunciations(element, "processedPronunciation")),
      manualPronunciations(ReadPronunciations(element, "manualPronunciation")),
      _fallbackDialect(std::move(fallbackDialect)) {}

std::optional<GPCText> DialectElement::TryGetPronunciation(const std::string& word) const {
  if (word.find('-') == std::string::npos) return FindPart(word);
  std::vector<GPCText> parts;
  for (const std::string& part : Split(word, "-")) parts.push_back(FindPart(part).value_or(GPC{part}));
  return GPCText::Join(GPC::hyphen, parts);
}

std::optional<GPCText> DialectElement::FindPart(const std::string& word) const {
  const std::optional<GPCText> own = FindOwn(word);
  return own || !_fallbackDialect ? own : _fallbackDialect->FindPart(word);
}

std::optional<GPCText> DialectElement::FindOwn(const std::string& word) const {
  const auto& known = processedDictionary();
  GPCText found;
  if (const auto exact = known.find(word); exact != known.end()) {
    found = exact->second;
  } else if (const auto bare =
                 known.find(WordStrippingUtility::StripNonAlphabetCharactersAndToLowerCase(word));
             bare != known.end()) {
    found = WordStrippingUtility::Unstrip(bare->second, word);
  }
  const auto sounds = [](const GPC& gpc) { return gpc.phoneme != PhonemeKey::NONE; };
  return std::ranges::any_of(found, sounds) ? std::optional(found) : std::nullopt;
}

const std::map<std::string, GPCText>& DialectElement::processedDictionary() const {
  if (_processedDictionary) return *_processedDictionary;
  std::map<std::string, GPCText> known;
  for (const auto* list : {&processedPronunciations, &manualPronunciations}) {
    for (const auto& [word, pronunciation] : *list) {
      if (!known.emplace(word, pronunciation).second)
        throw DuplicateKeyError("The lexicon has " + word + " twice");
    }
  }
  return _processedDictionary.emplace(std::move(known));
}

LexiconElement::LexiconElement(const XElement& element) {
  if (const XElement* main = element.FindElement("mainDialect"))
    mainDialect = std::make_shared<DialectElement>(*main);
  for (const XElement* dialect : element.Elements("dialect")) dialects.emplace_back(*dialect, mainDialect);
}

const DialectElement& LexiconElement::GetDialect(std::string_view dialectCode) const {
  if (!mainDialect) throw NullReferenceError("The lexicon has no main dialect");
  const auto other = std::ranges::find(dialects, dialectCode, &DialectElement::code);
  return mainDialect->code == dialectCode || other == dialects.end() ? *mainDialect : *other;
}

}  // namespace TandrelDatabase::LibraryBook::Document
