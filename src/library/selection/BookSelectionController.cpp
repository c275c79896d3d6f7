#include "library/selection/BookSelectionController.h"

#include "app-frame/audio/AudioChannel.h"
#include "app-frame/scenery/Ways.h"
#include "app-frame/scenes/SceneLoader.h"
#include "backend/account/calls/ProgressSaver.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "library/selection/BookLoaders.h"
#include "library/selection/LearnerProgressNumberForLibrary.h"
#include "library/selection/LibraryAssessor.h"
#include "library/selection/LibraryWelcomeAudio.h"
#include "progress/LearnerRecord.h"
#include "progress/LibrarySessionData.h"
#include "progress/LibraryVariables.h"
#include "progress/SessionData.h"

namespace Tandrel::Library {

using namespace LibraryVariables;

static const AssetOf<SceneLoader> bookPresentationScene("Reading"), postPresentationScene("BookRating");

static const AssetOf<BookProgressReporter> reporter("Book Progress", [](BookProgressReporter& reporter) {
  reporter.bookSelection = bookSelection;
  reporter.paragraphIndex = paragraphIndex;
  reporter.presentationType = presentationType;
  reporter.feedbackIndex = feedbackIndex;
  reporter.shouldOverrideSelection = shouldOverrideBookSelection;
});

/// Waits at most two seconds for a task that the library can do without. The task runs on after that.
template <class T>
static Wait Briefly(Task<T> task) {
  return Until([task, end = Time::unscaledNow() + 2] { return task.isDone() || Time::unscaledNow() > end; });
}

static bool HasFailed(const Task<>& task) {
  try {
    task.Result();
    return false;
  } catch (const std::exception& error) {
    Log::Warning(std::string("Library: ") + error.what());
    return true;
  }
}

/// Saves the place at each new paragraph, since the app may be killed without notice.
static void KeepPlace() {
  const auto& held = librarySessionData->loadedSession().currentBookProgress;
  if (paragraphIndex->value() != (held ? held->paragraphIndex : -1)) reporter->ReportBookOnHold();
}

/// Whether the open book is on hold where the child is now.
static bool IsPlaceKept() {
  const auto& held = librarySessionData->loadedSession().currentBookProgress;
  return held && held->bookId == bookSelection->value() && held->paragraphIndex == paragraphIndex->value();
}

void BookSelectionController::OnEnabled() {
  Listen(flow->initialize->onVisit, &BookSelectionController::Initialize);
  Listen(flow->fetchLMSData->onVisit, [this] { StartRoutine(FetchLMSData()); });
  Listen(flow->preload->onVisit, [this] { StartRoutine(Preload()); });
  Listen(flow->postLoad->onVisit, [this] {
    libraryAssessor->OnBookSelectionEnter();
    flow->postLoad->Next();
  });
  Listen(flow->selectionLoading->onVisit, [this] { StartRoutine(SelectBook()); });
  Listen(flow->selectionScreen->onLeave, &LibraryWelcomeAudio::StopWelcomeAudio);

  Listen(librarySessionData->onTakenOver, [this] { To(scene().name())(); });
  Listen(flow->bookStart->onVisit, [this] { StartRoutine(StartBook()); });
  Listen(reading->onBookStarted, [this] {
    libraryTimer->Begin();
    if (IsPlaceKept()) reporter->ReportBookOnHold();  // its next paragraph may be minutes away
  });
  Listen(reading->onBookFinished, [this] { EndReading(true); });
  Listen(reading->onBookClosed, [this] { EndReading(false); });
  // The app hears of a sleep only after that, and what was kept before isn't to be dated by the waking.
  Listen(reading->onInterrupted, [this] {
    if (_isReading && !IsPlaceKept()) reporter->ReportBookOnHold();
  });
  Listen(paragraphIndex->onValueChanged, [this] {
    if (_isReading) KeepPlace();
  });
  Listen(libraryTimer->onTimeout, [this] { EndReading(false); });
  Listen(flow->bookEnd->onVisit, &BookSelectionController::OnBookEnd);

  Listen(flow->postPresentationScreen->onVisit, &BookSelectionController::AskForStars);
  Listen(feedbackIndex->onValueChanged, [this] {
    if (flow->postPresentationScreen->isCurrent()) flow->postPresentationScreen->Next();
  });
  Listen(flow->feedbackScreen->onVisit, &BookSelectionController::OnFeedback);
  Listen(flow->exit->onVisit, [this] { StartRoutine(Exit()); });
}

void BookSelectionController::OnDisabled() { isReadingRunning->value(false); }

void BookSelectionController::Initialize() {
  if (!LearnerRecord::Current()) {  // without a learner, sessions last for the run, unsaved
    if (!lessonSessionData->session) {
      lessonSessionData->CreateDummySessionIfNull();
      lessonSessionData->session->lastCompletedLessonActivity = {.level = 3};
    }
    if (!librarySessionData->session || librarySessionData->session->learnerId)
      librarySessionData->session.emplace(1);
  }
  bookSelectionProcessor->lostBooks.clear();
  libraryAssessor->OnInitialize();
  flow->initialize->Next();
}

Routine BookSelectionController::FetchLMSData() {
  const Wait control = Briefly(progressNumberForLibrary->OnFetchLMSData());
  co_await ProgressSaver::CatchUp();
  co_await control;
  flow->fetchLMSData->Next();
}

static Task<> LoadSessionAndAvailability() {
  if (!librarySessionData->session) co_await librarySessionDataLoader->LoadAsync();
  co_await bookAvailabilityLoader->LoadAsync();
}

Routine BookSelectionController::Preload() {
  const Task<> greetings = LibraryWelcomeAudio::LoadAsync(), loading = LoadSessionAndAvailability();
  co_await UntilDone(loading);
  co_await Briefly(greetings);
  if (HasFailed(loading)) {
    flow->lostScreen->Set();
  } else {
    flow->preload->Next();
  }
}

/// A book that fails to load gives way to the next choice. The book on hold is given up only once another has
/// loaded, which shows that the connection isn't at fault.
Routine BookSelectionController::SelectBook() {
  std::set<std::string>& lost = bookSelectionProcessor->lostBooks;
  do {
    const Task<> choosing = bookSelectionProcessor->LoadAsync();
    co_await UntilDone(choosing);
    if (HasFailed(choosing)) break;
    const Task<> loading = bookSelectionLoader->LoadReadableAsync();
    co_await UntilDone(loading);
    if (HasFailed(loading)) continue;
    const auto& held = librarySessionData->loadedSession().currentBookProgress;
    if (held && lost.contains(held->bookId)) reporter->ReportBookExpired();
    flow->selectionLoading->Next();
    co_return;
  } while (lost.insert(bookSelection->value()).second);
  flow->lostScreen->Set();
}

// The library may have stood open for days while the learner read on another device, so their record is
// checked again. If that is ahead, `onTakenOver` reloads this scene.
Routine BookSelectionController::StartBook() {
  co_await ProgressSaver::CatchUp();
  _isReading = true;
  isReadingRunning->value(true);
  AudioChannel::StopAllTrackedAudioEvent();
  bookPresentationScene->LoadSceneAdditive({this, [this] { onBookPresentationLoaded(); }});
}

void BookSelectionController::EndReading(bool isFinished) {
  if (!std::exchange(_isReading, false)) return;
  flow->isBookFinished = isFinished;
  if (!isFinished) reporter->ReportBookOnHold();  // at once, since a page may still turn in this frame
  flow->bookStart->Next();
}

void BookSelectionController::OnBookEnd() {
  AudioChannel::StopAllTrackedAudioEvent();
  libraryTimer->SetRemainingReadingTime();
  bookPresentationScene->UnloadScene({this, [this] { flow->bookEnd->Next(); }});
}

/// The book counts as read before it is rated: a child who closes the app at its end would get it again each
/// time.
void BookSelectionController::AskForStars() {
  constexpr int middlingStars = 3;
  feedbackIndex->SetValue(middlingStars);
  reporter->ReportBookResult();
  postPresentationScene->LoadSceneAdditive();
}

void BookSelectionController::OnFeedback() {
  reporter->ReportBookRating();
  postPresentationScene->UnloadScene({this, [this] { flow->feedbackScreen->Next(); }});
}

Routine BookSelectionController::Exit() {
  if (LearnerRecord::IsCurrent(librarySessionData->loadedSession().learnerId))
    co_await Briefly(updateLibraryProgressCaller->APICallAsync());
  flow->exit->Next();
}

}  // namespace Tandrel::Library
