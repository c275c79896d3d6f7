#include "minigame/models/MinigameSession.h"

#include <algorithm>

#include "minigame/models/MinigameAdaptiveness.h"
#include "minigame/models/MinigameCorrectnessCounter.h"
#include "minigame/models/MinigameFastCorrectReading.h"
#include "minigame/models/MinigameScorer.h"
#include "progress/LearnerProgress.h"
#include "progress/SessionData.h"

namespace Tandrel {

using TandrelBackend::learnerProgressLoader, TandrelBackend::learnerProgressReporter;

void MinigameSession::OnEnableModule() {
  Listen(_flow->initialize->onVisit, &MinigameSession::Load);
  Listen(_flow->complexityScreen->onLeave, [] { learnerProgressLoader->LoadComplexitySession(); });
  // The screens after the game wait for the child. Who closes the app there needn't play the game again.
  Listen(_flow->gameEnd->onVisit, [this] {
    learnerProgressReporter->ReportLessonStepCompletion();
    _end = DateTime::Now();
  });
  Listen(_flow->exit->onVisit, [this] {
    if (!_flow->isAbandoned()) Report();
  });
}

// A child often stops at the last screens, and the app may then be ended without notice. Who comes back and
// answers them has the game reported again.
void MinigameSession::OnAppPause(bool isPaused) {
  const auto steps = {_flow->gameEnd, _flow->scoreScreen, _flow->feedbackScreen, _flow->ratingScreen};
  if (isPaused && std::ranges::any_of(steps, &Node::isOnStack)) Report();
}

void MinigameSession::Load() {
  TandrelBackend::lessonSessionData->CreateDummySessionIfNull();
  learnerProgressLoader->LoadMinigameSession();
  if (_info->type == MinigameType::Minigame) learnerProgressLoader->LoadComplexitySession();
}

TandrelBackend::MinigameStats MinigameSession::stats() const {
  const MinigameBehaviour& models = minigameBehaviour();
  TandrelBackend::MinigameStats stats;
  if (const auto scorer = models.GetModel<MinigameScorer>()) stats.score = scorer->totalScore();
  if (const auto reading = models.GetModel<MinigameFastCorrectReading>()) {
    stats.fastCorrectReadingRating = reading->reportedRating();
  }
  if (const auto counter = models.GetModel<MinigameCorrectnessCounter>()) {
    stats.totalCorrectCount = counter->totalCorrectEventCount();
    stats.totalCloseMissCount = counter->totalCloseMissCount();
    stats.totalErrorCount = counter->totalErrorEventCount();
  }
  return stats;
}

void MinigameSession::Report() {
  if (!_end) _end = DateTime::Now();
  const bool adaptsReading = bool(minigameBehaviour().GetModel<MinigameLiteracyAdaptivenessDriver>());
  learnerProgressReporter->ReportMinigameResult(stats(), adaptsReading, *_end);
}

}  // namespace Tandrel
