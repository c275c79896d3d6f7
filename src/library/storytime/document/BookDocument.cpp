#include "library/storytime/document/BookDocument.h"

namespace Tandrel::StoryTimeZone::Document {

ContentElement::ContentElement(const XElement& element) {
  for (const XElement* session : element.Elements("session")) {
    SessionElement& read = sessions.emplace_back();
    for (const XElement* paragraph : session->Elements("paragraph")) read.paragraphs.emplace_back(*paragraph);
  }
}

XElement ContentElement::ToXElement(const std::string& name) const {
  XElement element(name);
  for (const SessionElement& session : sessions) {
    XElement written("session");
    for (const ParagraphElement& paragraph : session.paragraphs)
      written.Add(paragraph.ToXElement("paragraph"));
    element.Add(std::move(written));
  }
  return element;
}

BookDocument::BookDocument(const XElement& book)
    : metadata(book.Element("metadata")), cover(book.Element("cover")), content(book.Element("content")) {}

XElement BookDocument::ToXDocument() const {
  XElement book("book");
  book.Add(metadata.ToXElement("metadata")).Add(cover.ToXElement("cover")).Add(content.ToXElement("content"));
  return book;
}

std::shared_ptr<const BookDocument> BookDocumentSaveLoadUtility::Load(const std::string& text) {
  std::shared_ptr<const BookDocument> document;
  Books::ReadBook(text, [&](const XElement& book) { document = std::make_shared<const BookDocument>(book); });
  return document;
}

}  // namespace Tandrel::StoryTimeZone::Document
