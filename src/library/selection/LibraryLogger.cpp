#include "library/selection/LibraryLogger.h"

#include "engine/data/Format.h"
#include "library/selection/BookLoaders.h"
#include "library/selection/LearnerProgressNumberForLibrary.h"
#include "progress/LearnerCurriculum.h"
#include "progress/LibrarySessionData.h"
#include "progress/LibraryVariables.h"
#include "progress/SessionData.h"

namespace Tandrel::Library {

using namespace LibraryVariables;

static constexpr char testScenario[] = ">> Scenario #0: This should only happen in a test environment.";

static const LessonStamp& LastStamp() {
  return lessonSessionData->loadedSession().lastCompletedLessonActivity;
}

void LibraryLogger::ResetAndLogAll() {
  _report.clear();
  LogLearnerInfo();
  AppendLine();
  LogLibraryControlInfo();
  AppendLine();
  LogBookAvailabilityInfo();
  AppendLine();
  LogBookSelectionInfo();
}

void LibraryLogger::LogLearnerInfo() {
  AppendLine("*** LEARNER INFO ***");
  AppendValue("Learner's curriculum", learnerCurriculum->GetCurriculumIdentifier());
  AppendValue("Learner's lesson progress", LastStamp().ToStringOneBasedIndex());
  AppendValue("Learner's reading history");
  AppendLine(librarySessionData->loadedSession().ToJSON().ToJSONText());
}

void LibraryLogger::LogLibraryControlInfo() {
  AppendLine("*** LIBRARY CONTROL INFO ***");
  const std::optional<ProgressNumber> control = progressNumberForLibrary->controlNumber();
  if (!control) {
    AppendLine("Library Control is NULL!");
    return AppendLine("Using Learner Lesson Progress: " + LastStamp().ToString());
  }
  const auto own = ProgressNumber::Parse(LastStamp().ToStringOneBasedIndex());
  AppendLine("Learner Lesson Stamp: " + LastStamp().ToStringOneBasedIndex());
  AppendLine();
  AppendLine("Learner Progress Number: " + own.ToString());
  AppendLine("Library Control Progress Number: " + control->ToString());
  AppendLine(own < *control ? "Using Library Control Progress Number" : "Using Learner Progress Number");
}

void LibraryLogger::LogBookAvailabilityInfo() {
  if (!bookAvailabilityLoader->isLoaded()) return;
  AppendLine("*** BOOK AVAILABILITY INFO ***");
  if (shouldOverrideProgressNumber->value()) {
    AppendLine(testScenario);
    AppendLine("Learner's progress number is overridden.");
  } else {
    AppendLine(">> Scenario #1: Learner's progress is used.");
  }
  AppendLine("The progress number is: " + progressNumberForLibrary->GetProgressNumber().ToString());
  AppendValue("Book Availability file name", BookAvailabilityLoader::GetBookAvailabilityFileName());
  AppendValue("Book Availability file contents");
  AppendLine(bookAvailabilityLoader->GetRawBookAvailability());
  AppendValue("All books available to the learner");
  for (const std::string& key : bookAvailabilityLoader->GetAvailableBooks()) AppendLine(key, 1);
}

void LibraryLogger::LogBookSelectionInfo() {
  AppendLine("*** BOOK SELECTION INFO ***");
  LogScenario();
  AppendLine();
  AppendLine(">> Selection info");
  AppendValue("Book key", bookSelection->value());
  AppendValue("Paragraph #", ToText(paragraphIndex->value()));
  AppendValue("Presentation type", std::string(ToText(presentationType->value())));
}

void LibraryLogger::LogScenario() {
  if (shouldOverrideBookSelection->value()) {
    AppendLine(testScenario);
    return AppendLine("Book selection algo is overriden. Book selection set to manual.");
  }
  if (bookSelectionProcessor->hasBookOnHold())
    return AppendLine(">> Scenario #1: Learner has a book progress put on hold. Continuing from there...");
  if (!bookAvailabilityLoader->isLoaded()) return;
  if (const auto unread = bookSelectionProcessor->GetUnreadBooks(); !unread.empty()) {
    AppendLine(">> Scenario #2: We have a list of books unread by the learner still.");
    AppendValue("Listing all UNREAD books:");
    for (const std::string& key : unread) AppendLine(key, 1);
    return AppendLine("Selecting the last book in this list.");
  }
  AppendLine(">> Scenario #3: We don't have unread book left.");
  AppendLine("Selecting from finished books for rereading based on its \"priority score\"...");
  const auto candidates = bookSelectionProcessor->GetCandidates();
  for (const auto& [key, score] : librarySessionData->loadedSession().GetRepeatReadingBookScores(candidates))
    AppendLine(Format("Book key: {0}; Priority score: {1}", key, score), 1);
  AppendLine("Selecting the book in this list with the highest priority score.");
}

void LibraryLogger::AppendLine(const std::string& line, int indentLevel) {
  _report += std::string(size_t(indentLevel), '\t') + line + "\n";
}

void LibraryLogger::AppendValue(const std::string& label, const std::string& value) {
  AppendLine("<b>" + label + "</b>: " + value);
}

}  // namespace Tandrel::Library
