#include "library/database/BookDocument.h"

#include "engine/data/Text.h"

namespace TandrelDatabase::LibraryBook::Document {

using Books::KeyOf;

PhraseElement::PhraseElement(const XElement& element)
    : text(element.text()),
      fullAudioKey(KeyOf(element, "fullAudioKey")),
      truncatedAudioKey(KeyOf(element, "truncatedAudioKey")),
      endWordAudioKey(KeyOf(element, "endWordAudioKey")) {}

PhraseElement::SplitPhrase PhraseElement::splitPhrase() const {
  const std::string trimmed(Trim(text));
  const size_t blank = trimmed.rfind(' ');
  if (blank == std::string::npos) return {{"", truncatedAudioKey}, {trimmed, endWordAudioKey}};
  return {{trimmed.substr(0, blank), truncatedAudioKey}, {trimmed.substr(blank + 1), endWordAudioKey}};
}

ParagraphElement::ParagraphElement(const XElement& element) : Books::ParagraphElement(element) {
  for (const XElement* phrase : element.Elements("phrase")) phrases.emplace_back(*phrase);
}

std::string ParagraphElement::ToString() const {
  std::vector<std::string> texts;
  for (const PhraseElement& phrase : phrases) texts.push_back(phrase.text);
  return Join(texts, "\n");
}

ContentElement::ContentElement(const XElement& element) {
  for (const XElement* paragraph : element.Elements("paragraph")) paragraphs.emplace_back(*paragraph);
}

BookDocument::BookDocument(const XElement& book)
    : metadata(book.Element("metadata")),
      cover(book.Element("cover")),
      content(book.Element("content")),
      lexicon(book.Element("lexicon")) {
  cover.bookTitle.illustratedBy = book.Element("cover").Element("bookTitle").Element("illustratedBy").text();
}

std::shared_ptr<const BookDocument> BookDocumentSaveLoadUtility::Load(const std::string& text) {
  std::shared_ptr<const BookDocument> document;
  Books::ReadBook(text, [&](const XElement& book) { document = std::make_shared<const BookDocument>(book); });
  return document;
}

}  // namespace TandrelDatabase::LibraryBook::Document
