#pragma once

#include "engine/data/DateTime.h"
#include "foundation/json/JSONUtility.h"
#include "progress/PresentationType.h"

namespace TandrelBackend::LibraryProgress {

/// A book that the learner has finished at least once. A rating below 1 fails with an ArgumentError.
struct BookSession {
  int lastFeedbackValue = 0;
  DateTime lastStartedTimestamp;
  int readCount = 0;

  BookSession() = default;
  explicit BookSession(int feedbackValue) { LogFeedback(feedbackValue); }
  explicit BookSession(const JSONNode& json);
  JSONNode ToJSON() const;

  void LogFeedback(int feedbackValue);
  float daysSinceLastStarted() const;
  /// Highest for a book that was liked, and read seldom and long ago.
  float priorityScore() const;
};

/// The book that the learner has put down, and where.
struct BookProgress {
  std::string bookId;
  PresentationType presentation = PresentationType::NormalFlow1Book;
  int paragraphIndex = 0;
};

/// A learner's reading in the library: the document "library_data" of their record. `JoinValues` in
/// ProgressVersions.cpp must name each new list or count, or one device's share is lost.
class Session : public IJSONSerializable {
 public:
  /// The learner whose session it is; not part of the document. A session without one is never saved.
  std::optional<int> learnerId;

  int sessionVersion = 0;
  DateTime lastSessionTimestamp;
  OrderedMap<std::string, BookSession> bookSession;
  std::optional<BookProgress> currentBookProgress;

  explicit Session(int sessionVersion);
  /// Fails as a whole when a date can't be read.
  explicit Session(const JSONNode& json);
  JSONNode ToJSON() const override;

  bool hasCurrentBookProgress() const { return currentBookProgress.has_value(); }
  bool isNewSession() const { return bookSession.isEmpty(); }

  void BookFinished(const std::string& bookId, int feedbackIndex);
  void SetFeedback(const std::string& bookId, int feedbackValue);
  void BookPutOnHold(std::string bookId, PresentationType presentation, int paragraphIndex);
  /// The book counts as read, with the lowest rating.
  void BookRejected(const std::string& bookId);
  void BookExpired() { currentBookProgress.reset(); }

  std::vector<std::string> GetFinishedBooks() const;
  /// The finished ones among these books, the highest priority first.
  std::vector<std::pair<std::string, float>> GetRepeatReadingBookScores(
      const std::vector<std::string>& availableBooks) const;
  /// The finished book with the highest priority; fails with an InvalidOperationError when there is none.
  std::string GetNextAvailableRepeatReadingBookId(const std::vector<std::string>& availableBooks) const;
};

using MedianPageReadingTimeDirectory = OrderedMap<PageType, TimeSpan>;

/// One reading of a book.
struct BookHistory {
  std::string bookId;
  int sessionCount = 0, feedbackValue = 0;
  bool didQuit = false;
  TimeSpan readingTime;
  DateTime timestamp = DateTime::Now();
  MedianPageReadingTimeDirectory medianPageReadingTime;

  BookHistory() = default;
  explicit BookHistory(const JSONNode& json);
  JSONNode ToJSON() const;
};

/// Readings in their order; a document of its own, apart from the session.
struct History {
  int historyVersion = 0;
  std::vector<BookHistory> bookHistory;

  explicit History(int historyVersion) : historyVersion(historyVersion) {}
  explicit History(const JSONNode& json);
  JSONNode ToJSON() const;

  void AddBookHistory(BookHistory reading) { bookHistory.push_back(std::move(reading)); }
};

}  // namespace TandrelBackend::LibraryProgress
