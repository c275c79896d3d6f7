#pragma once

#include <memory>

#include "library/common/BookContents.h"
#include "library/storytime/document/BookDocument.h"

namespace Tandrel::StoryTimeZone {

using Books::Assessment, Books::Image, Books::LoadingFailedException, Books::Paragraph, Books::Title;

struct Session {
  std::vector<Paragraph> paragraphs;
};

/// A story-time book that loads in two stages: first its title, then the pictures and recordings of all
/// pages.
class Book : public std::enable_shared_from_this<Book> {
 public:
  explicit Book(std::shared_ptr<const Document::BookDocument> document) : _document(std::move(document)) {}
  /// Releases the book's recordings.
  ~Book();

  /// A stage runs again only after a failure, or when it couldn't fetch everything. A call while it runs gets
  /// the task that is under way. The second fails when it could fetch nothing.
  Task<> LoadTitleAsync();
  Task<> LoadAllAsync();

  const Title& title() const { return _title; }
  const std::vector<Session>& sessions() const { return _sessions; }

 private:
  Task<> LoadTitle();
  Task<> LoadContent();
  bool IsWhole() const;

  const std::shared_ptr<const Document::BookDocument> _document;
  Title _title;
  std::vector<Session> _sessions;
  std::optional<Task<>> _titleStage, _contentStage;
};

}  // namespace Tandrel::StoryTimeZone
