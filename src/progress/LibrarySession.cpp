#include "progress/LibrarySession.h"

#include <algorithm>

#include "progress/LearnerRecord.h"

namespace TandrelBackend::LibraryProgress {

BookSession::BookSession(const JSONNode& json)
    : lastFeedbackValue(json["last_feedback_value"].integer()),
      lastStartedTimestamp(ReadDate(json["last_started_timestamp"])),
      readCount(json["read_count"].integer()) {}

JSONNode BookSession::ToJSON() const {
  return JSONNode::Object()
      .Set("last_feedback_value", lastFeedbackValue)
      .Set("last_started_timestamp", WriteDate(lastStartedTimestamp))
      .Set("read_count", readCount);
}

void BookSession::LogFeedback(int feedbackValue) {
  if (feedbackValue <= 0) throw ArgumentError("Feedback value must be a natural number.", "feedbackValue");
  lastFeedbackValue = feedbackValue;
  lastStartedTimestamp = DateTime::Now();
  ++readCount;
}

float BookSession::daysSinceLastStarted() const {
  return float((DateTime::Now() - lastStartedTimestamp).totalDays());
}

float BookSession::priorityScore() const {
  return daysSinceLastStarted() * float(lastFeedbackValue) / float(std::max(readCount, 1));
}

Session::Session(int sessionVersion)
    : sessionVersion(sessionVersion), lastSessionTimestamp(DateTime::Now()) {}

Session::Session(const JSONNode& json)
    : sessionVersion(json["session_version"].integer()),
      bookSession(JSONUtility::Extract<decltype(bookSession)>(json["book_session"])) {
  if (const JSONNode& date = json["last_session_timestamp"]; date && !IsBlank(date.text()))
    lastSessionTimestamp = ReadDate(date);
  if (const JSONNode& book = json["current_book_progress"]) {
    currentBookProgress = {book["book_id"].text(),
                           JSONUtility::Extract<PresentationType>(book["presentation"]),
                           book["paragraph_index"].integer()};
  }
}

JSONNode Session::ToJSON() const {
  JSONNode json = JSONNode::Object()
                      .Set("session_version", sessionVersion)
                      .Set("last_session_timestamp", WriteDate(lastSessionTimestamp))
                      .Set("book_session", JSONUtility::ToJSON(bookSession));
  if (const auto& book = currentBookProgress) {
    json.Set("current_book_progress", JSONNode::Object()
                                          .Set("book_id", book->bookId)
                                          .Set("presentation", ToText(book->presentation))
                                          .Set("paragraph_index", book->paragraphIndex));
  }
  return json;
}

void Session::BookFinished(const std::string& bookId, int feedbackIndex) {
  // A copy, since `bookId` may refer to the id of the book on hold, which is reset next.
  const std::string id = bookId;
  currentBookProgress.reset();
  lastSessionTimestamp = DateTime::Now();
  SetFeedback(id, feedbackIndex);
}

void Session::SetFeedback(const std::string& bookId, int feedbackValue) {
  if (BookSession* book = bookSession.Find(bookId)) return book->LogFeedback(feedbackValue);
  bookSession.Add(bookId, BookSession(feedbackValue));
}

void Session::BookPutOnHold(std::string bookId, PresentationType presentation, int paragraphIndex) {
  currentBookProgress = {std::move(bookId), presentation, paragraphIndex};
  lastSessionTimestamp = DateTime::Now();
}

void Session::BookRejected(const std::string& bookId) {
  SetFeedback(bookId, 1);
  currentBookProgress.reset();
}

std::vector<std::string> Session::GetFinishedBooks() const {
  std::vector<std::string> ids;
  for (const auto& [id, book] : bookSession) ids.push_back(id);
  return ids;
}

std::vector<std::pair<std::string, float>> Session::GetRepeatReadingBookScores(
    const std::vector<std::string>& availableBooks) const {
  std::vector<std::pair<std::string, float>> scores;
  for (const auto& [id, book] : bookSession) {
    if (std::ranges::count(availableBooks, id)) scores.emplace_back(id, book.priorityScore());
  }
  std::ranges::stable_sort(scores, std::greater(), [](const auto& score) { return score.second; });
  return scores;
}

std::string Session::GetNextAvailableRepeatReadingBookId(
    const std::vector<std::string>& availableBooks) const {
  const auto scores = GetRepeatReadingBookScores(availableBooks);
  if (scores.empty()) throw InvalidOperationError("None of these books has been read yet");
  return scores.front().first;
}

BookHistory::BookHistory(const JSONNode& json)
    : bookId(json["book_id"].text()),
      sessionCount(json["session_count"].integer()),
      feedbackValue(json["feedback_value"].integer()),
      didQuit(json["did_quit"].boolean()),
      readingTime(TimeSpan::FromSeconds(json["reading_time_seconds"].number())),
      timestamp(ReadDate(json["timestamp"])) {
  for (const auto& [name, seconds] : json["median_page_reading_time_seconds"].members()) {
    if (const auto type = EnumNames<PageType>::Parse(name))
      medianPageReadingTime[*type] = TimeSpan::FromSeconds(seconds.number());
  }
}

JSONNode BookHistory::ToJSON() const {
  JSONNode pages = JSONNode::Object();
  for (const auto& [type, time] : medianPageReadingTime) pages.Set(ToText(type), time.totalSeconds());
  return JSONNode::Object()
      .Set("book_id", bookId)
      .Set("session_count", sessionCount)
      .Set("feedback_value", feedbackValue)
      .Set("did_quit", didQuit)
      .Set("reading_time_seconds", readingTime.totalSeconds())
      .Set("timestamp", WriteDate(timestamp))
      .Set("median_page_reading_time_seconds", std::move(pages));
}

History::History(const JSONNode& json)
    : historyVersion(json["history_version"].integer()),
      bookHistory(JSONUtility::Extract<std::vector<BookHistory>>(json["book_history"])) {}

JSONNode History::ToJSON() const {
  return JSONNode::Object()
      .Set("history_version", historyVersion)
      .Set("book_history", JSONUtility::ToJSON(bookHistory));
}

}  // namespace TandrelBackend::LibraryProgress
