#include "library/storytime/book/Book.h"

#include "engine/core/App.h"

namespace Tandrel::StoryTimeZone {

using namespace Document;

static void ReleaseRecordings(const std::vector<Session>& sessions) {
  for (const Session& session : sessions) {
    for (const Paragraph& paragraph : session.paragraphs) paragraph.ReleaseRecordings();
  }
}

Book::~Book() {
  if (!App::isRunning()) return;
  assets().Release(_title.audio);
  ReleaseRecordings(_sessions);
}

Task<> Book::LoadTitleAsync() {
  if (!_titleStage || _titleStage->isFailed()) _titleStage = LoadTitle();
  return *_titleStage;
}

Task<> Book::LoadAllAsync() {
  if (!_contentStage || _contentStage->isFailed()) _contentStage = LoadContent();
  return *_contentStage;
}

Task<> Book::LoadTitle() {
  const auto book = shared_from_this();
  book->_title = co_await Title::LoadAsync(book->_document->cover);
}

Task<> Book::LoadContent() {
  const auto book = shared_from_this();
  co_await book->LoadTitleAsync();
  std::vector<Session> sessions;
  try {
    for (const SessionElement& element : book->_document->content.sessions) {
      Session& session = sessions.emplace_back();
      for (const ParagraphElement& paragraph : element.paragraphs) {
        co_await session.paragraphs.emplace_back().LoadAsync(paragraph);
      }
    }
  } catch (const std::exception& error) {
    ReleaseRecordings(sessions);
    throw LoadingFailedException::OfParagraphs(error);
  }
  book->_sessions = std::move(sessions);
}

}  // namespace Tandrel::StoryTimeZone
