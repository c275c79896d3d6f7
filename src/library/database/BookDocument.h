#pragma once

#include "library/common/BookElements.h"
#include "library/database/Lexicon.h"

/// The library's books as they stand in their files: texts to read, with all that it takes to show their
/// sounds.
namespace TandrelDatabase::LibraryBook::Document {

/// A few words of a paragraph that are shown and read together.
struct PhraseElement {
  struct Section {
    std::string text;
    AssetKey audioKey;
  };
  struct SplitPhrase {
    Section truncated, endWord;
  };

  std::string text;
  AssetKey fullAudioKey, truncatedAudioKey, endWordAudioKey;

  explicit PhraseElement(const XElement& element);
  Section fullPhrase() const { return {text, fullAudioKey}; }
  /// The phrase in two parts, cut before its last word.
  SplitPhrase splitPhrase() const;
};

struct ParagraphElement : Books::ParagraphElement {
  std::vector<PhraseElement> phrases;

  explicit ParagraphElement(const XElement& element);
  int phraseCount() const { return int(phrases.size()); }
  std::string ToString() const;
};

struct ContentElement {
  std::vector<ParagraphElement> paragraphs;

  explicit ContentElement(const XElement& element);
};

struct BookDocument {
  Books::MetadataElement metadata;
  Books::CoverElement cover;
  ContentElement content;
  LexiconElement lexicon;

  explicit BookDocument(const XElement& book);
};

struct BookDocumentSaveLoadUtility {
  /// Fails with "Invalid text data." when the XML is malformed or lacks a required part.
  static std::shared_ptr<const BookDocument> Load(const std::string& text);
};

}  // namespace TandrelDatabase::LibraryBook::Document
