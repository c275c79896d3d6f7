#pragma once

#include "library/common/BookElements.h"

/// The story-time reader's books: no text to read, but pictures with narration and things to tap. The library
/// reader's books are of another kind, though some names are the same.
namespace Tandrel::StoryTimeZone::Document {

using Books::AssessmentElement, Books::CoverElement, Books::ImageElement, Books::MetadataElement,
    Books::ParagraphElement;

struct SessionElement {
  std::vector<ParagraphElement> paragraphs;
};

struct ContentElement {
  std::vector<SessionElement> sessions;

  ContentElement() = default;
  explicit ContentElement(const XElement& element);
  XElement ToXElement(const std::string& name) const;
};

/// One book as it stands in its file.
struct BookDocument {
  MetadataElement metadata;
  CoverElement cover;
  ContentElement content;

  BookDocument() = default;
  explicit BookDocument(const XElement& book);
  XElement ToXDocument() const;
};

struct BookDocumentSaveLoadUtility {
  /// Fails with "Invalid text data." when the XML is malformed or lacks a required part.
  static std::shared_ptr<const BookDocument> Load(const std::string& text);
};

}  // namespace Tandrel::StoryTimeZone::Document
