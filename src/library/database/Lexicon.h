#pragma once

#include <map>
#include <memory>
#include <optional>

#include "engine/data/XElement.h"
#include "literacy/phonics/GPCText.h"

namespace TandrelDatabase::LibraryBook::Document {

/// Lets a word with capitals or punctuation find the entry of its bare form.
struct WordStrippingUtility {
  /// "Don’t!" becomes "don't".
  static std::string StripNonAlphabetCharactersAndToLowerCase(std::string_view text);
  /// Gives a bare word's pronunciation the capitals and punctuation of the word as written. Fails with an
  /// OutOfRangeError when the graphemes don't spell the word.
  static GPCText Unstrip(const GPCText& strippedPronunciations, std::string_view originalWord);
};

/// How the words of a book sound in one dialect.
class DialectElement {
 public:
  struct PronunciationElement {
    std::string word;
    GPCText pronunciation;
    std::string ToString() const { return word + ": " + pronunciation.ToString(); }
  };

  std::string code;
  std::vector<PronunciationElement> processedPronunciations, manualPronunciations;

  /// `fallbackDialect` is asked for the words that this one doesn't know.
  explicit DialectElement(const XElement& element,
                          std::shared_ptr<const DialectElement> fallbackDialect = {});

  /// A word with hyphens is always found; the parts that aren't known have no sound. Fails with a
  /// DuplicateKeyError when any word is listed twice.
  std::optional<GPCText> TryGetPronunciation(const std::string& word) const;

 private:
  std::optional<GPCText> FindPart(const std::string& word) const;
  std::optional<GPCText> FindOwn(const std::string& word) const;
  const std::map<std::string, GPCText>& processedDictionary() const;

  std::shared_ptr<const DialectElement> _fallbackDialect;
  mutable std::optional<std::map<std::string, GPCText>> _processedDictionary;
};

/// A book's own pronunciations: the main dialect, and others that list only the words in which they differ.
struct LexiconElement {
  std::shared_ptr<const DialectElement> mainDialect;
  std::vector<DialectElement> dialects;

  explicit LexiconElement(const XElement& element);
  /// An unknown code gives the main dialect. Fails with a NullReferenceError when there is no main dialect.
  const DialectElement& GetDialect(std::string_view dialectCode) const;
};

}  // namespace TandrelDatabase::LibraryBook::Document
