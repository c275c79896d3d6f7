#include "progress/LibrarySessionData.h"

#include "progress/LearnerRecord.h"

namespace TandrelBackend {

LibraryProgress::Session& LibrarySessionData::loadedSession() {
  if (!session) throw NullReferenceError("No library progress is loaded");
  return *session;
}

void LibrarySessionData::ReportBookResult(const std::string& bookId, int feedbackIndex) {
  loadedSession().BookFinished(bookId, feedbackIndex);
  onValueChange();
}

void LibrarySessionData::ReportBookRating(const std::string& bookId, int feedbackIndex) {
  loadedSession().bookSession.At(bookId).lastFeedbackValue = feedbackIndex;
  onValueChange();
}

void LibrarySessionData::ReportBookOnHold(std::string bookId, PresentationType presentationType,
                                          int paragraphIndex) {
  loadedSession().BookPutOnHold(std::move(bookId), presentationType, paragraphIndex);
  onValueChange();
}

void LibrarySessionData::ReportBookExpired() {
  loadedSession().BookExpired();
  onValueChange();
}

Task<> LibrarySessionDataLoader::LoadAsync() {
  const std::optional<LearnerRecord> learner = LearnerRecord::Current();
  if (!learner) co_return;

  // Should the record be unreadable, the last learner's session must not serve this one.
  librarySessionData->session.reset();
  const JSONNode& stored = learner->libraryProgressJSON;
  auto session = IsEmptyDocument(stored) ? LibraryProgress::Session(sessionVersion.value())
                                         : LibraryProgress::Session(stored);
  session.learnerId = learner->id;
  librarySessionData->session = std::move(session);
}

void LibrarySessionDataValueChangeListener::OnEnabled() {
  Listen(librarySessionData->onValueChange, [this] {
    if (LearnerRecord::IsCurrent(librarySessionData->loadedSession().learnerId)) onValueChange();
  });
}

void BookProgressReporter::ReportBookResult() {
  if (!shouldOverrideSelection) librarySessionData->ReportBookResult(bookSelection, feedbackIndex);
}

void BookProgressReporter::ReportBookRating() {
  if (!shouldOverrideSelection) librarySessionData->ReportBookRating(bookSelection, feedbackIndex);
}

void BookProgressReporter::ReportBookOnHold() {
  if (!shouldOverrideSelection)
    librarySessionData->ReportBookOnHold(bookSelection, presentationType, paragraphIndex);
}

void BookProgressReporter::ReportBookExpired() {
  if (!shouldOverrideSelection) librarySessionData->ReportBookExpired();
}

}  // namespace TandrelBackend
