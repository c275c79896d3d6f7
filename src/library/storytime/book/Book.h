#pragma once

#include <memory>

#include "library/common/BookContents.h"
#include "library/storytime/document/BookDocument.h"

namespace Tandrel::StoryTimeZone {

using Books::Assessment, Books::Image, Books::LoadingFailedException, Books::Paragraph, Books::Title;

struct Session {
  std::vector<Paragraph> paragraphs;
};

/// A book that can be shown: first its cover, then all that is on its pages.
class Book : public std::enable_shared_from_this<Book> {
 public:
  explicit Book(std::shared_ptr<const Document::BookDocument> document) : _document(std::move(document)) {}
  /// Its recordings go with it.
  ~Book();

  /// Each stage succeeds once; whoever asks while it runs waits for the same run.
  Task<> LoadTitleAsync();
  Task<> LoadAllAsync();

  const Title& title() const { return _title; }
  const std::vector<Session>& sessions() const { return _sessions; }

 private:
  Task<> LoadTitle();
  Task<> LoadContent();

  const std::shared_ptr<const Document::BookDocument> _document;
  Title _title;
  std::vector<Session> _sessions;
  std::optional<Task<>> _titleStage, _contentStage;
};

}  // namespace Tandrel::StoryTimeZone
