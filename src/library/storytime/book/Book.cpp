#include "library/storytime/book/Book.h"

#include <algorithm>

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

static bool HasToRun(const std::optional<Task<>>& stage, bool hasFetchedAll) {
  return !stage || stage->isFailed() || (stage->isDone() && !hasFetchedAll);
}

Task<> Book::LoadTitleAsync() {
  if (HasToRun(_titleStage, _title.isWhole)) _titleStage = LoadTitle();
  return *_titleStage;
}

Task<> Book::LoadAllAsync() {
  if (HasToRun(_contentStage, IsWhole())) _contentStage = LoadContent();
  return *_contentStage;
}

bool Book::IsWhole() const {
  return _title.isWhole && std::ranges::all_of(_sessions, [](const Session& session) {
           return std::ranges::all_of(session.paragraphs, &Paragraph::isWhole);
         });
}

/// Whether not one picture or recording could be fetched.
static bool IsBlank(const std::vector<Session>& sessions) {
  return std::ranges::all_of(sessions, [](const Session& session) {
    return std::ranges::all_of(session.paragraphs, [](const Paragraph& paragraph) {
      return !paragraph.isWhole && paragraph.audio.empty() && !(paragraph.image && paragraph.image->image);
    });
  });
}

Task<> Book::LoadTitle() {
  const auto book = shared_from_this();
  const Title loaded = co_await Title::LoadAsync(book->_document->cover);
  assets().Release(std::exchange(book->_title, loaded).audio);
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
    if (!book->_title.isWhole && IsBlank(sessions)) throw InvalidOperationError("Nothing could be fetched.");
  } catch (const std::exception& error) {
    ReleaseRecordings(sessions);
    throw LoadingFailedException::OfParagraphs(error);
  }
  ReleaseRecordings(std::exchange(book->_sessions, std::move(sessions)));
}

}  // namespace Tandrel::StoryTimeZone
