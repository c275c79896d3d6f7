#include "progress/LearnerProgress.h"

#include "progress/LessonPosition.h"
#include "progress/MinigameVariables.h"
#include "progress/SessionData.h"

namespace TandrelBackend {

using namespace LessonPosition;
using namespace LessonProgress;
using namespace Tandrel::MinigameVariables;

/// The running step; outside a lesson, the start of the level in which the learner last played one.
static LessonStamp CurrentStamp() {
  if (isLessonRunning->value()) return {*levelIndex, *lessonIndex, *stepIndex};
  return {.level = std::max(0, lessonSessionData->loadedSession().lastCompletedLessonActivity.level)};
}

static const MinigameSession* RecordOfRunningGame() {
  return lessonSessionData->loadedSession().minigameSessionDirectory.Find(minigameId->value());
}

static void Unlock(bool tricky, bool crazy) {
  hasUnlockedTricky->value(tricky);
  hasUnlockedCrazy->value(crazy);
}

void LearnerProgressReporter::ReportMinigameResult(const MinigameStats& stats,
                                                   bool hasLiteracyAdaptivenessModule, DateTime time) {
  if (isTriedOut->value()) return;
  MinigameResult result{.lessonStamp = CurrentStamp(),
                        .timestamp = time,
                        .minigameId = minigameId->value(),
                        .complexityIndex = *complexityIndex,
                        .stats = stats,
                        .gamingAdaptiveness = *gamingAdaptiveness,
                        .gamingAdaptivenessUpStep = *gamingAdaptivenessUpStep,
                        .feedbackIndex = *feedbackIndex,
                        .didSkip = *didSkip};
  if (hasReviewed->value()) result.isPositiveReview = isPositiveReview->value();
  if (shouldUseLiteracyAdaptiveness->value() && hasLiteracyAdaptivenessModule)
    result.literacyAdaptiveness = literacyAdaptiveness->value();

  if (isLessonRunning->value()) return lessonSessionData->ReportMinigameResult(result);
  // What lessons have found out about the learner's reading isn't wiped by a game that doesn't measure it.
  const MinigameSession* record = RecordOfRunningGame();
  if (record && !result.literacyAdaptiveness) result.literacyAdaptiveness = record->literacyAdaptiveness;
  lessonSessionData->ReportFreePlay(result);
}

void LearnerProgressReporter::ReportTutorialCompletion() {
  if (isTriedOut->value() || didSkip->value()) return;
  lessonSessionData->ReportTutorialCompletion(minigameId->value(), CurrentStamp().level);
}

void LearnerProgressReporter::EvaluateLessonStepStart() {
  if (stepIndex->value() == 0 && !isTriedOut->value()) lessonSessionData->ReportLessonStart();
}

void LearnerProgressReporter::ReportLessonStepCompletion() {
  if (isLessonRunning->value() && !isTriedOut->value())
    lessonSessionData->ReportLessonStepCompletion({CurrentStamp(), DateTime::Now()});
}

void LearnerProgressLoader::LoadMinigameSession() {
  hasReviewed->value(false);
  feedbackIndex->SetValue(feedbackIndex->initialValue);

  const MinigameSession* record = RecordOfRunningGame();
  if (record) {
    isOnboardingFinished->SetValue(true);
  } else {
    isOnboardingFinished->value(false);
  }
  hasPlayedToEnd->value(record && !record->complexitySessions.empty());

  const std::optional<float> adaptiveness = record ? record->literacyAdaptiveness : std::nullopt;
  literacyAdaptiveness->value(adaptiveness.value_or(0));
  isNewLiteracyAdaptivenessData->value(!adaptiveness);

  if (complexityUnlockMode == ComplexityUnlockMode::NoLessonProgressRequirement) return Unlock(true, true);
  if (!record) return Unlock(false, false);
  EvaluateComplexityUnlock(record->complexitySessions, record->introducedInLevel, CurrentStamp().level);
}

void LearnerProgressLoader::LoadComplexitySession() {
  const MinigameSession* record = RecordOfRunningGame();
  const int index = *complexityIndex;
  const bool isKnown = record && index >= 0 && index < std::ssize(record->complexitySessions);
  const ComplexitySession known = isKnown ? record->complexitySessions[index] : ComplexitySession();
  gamingAdaptiveness->value(known.gamingAdaptiveness);
  gamingAdaptivenessUpStep->value(known.gamingAdaptivenessUpStep);
  isNewGamingAdaptivenessData->value(!isKnown);
}

void LearnerProgressLoader::EvaluateComplexityUnlock(std::span<const ComplexitySession> complexitySessions,
                                                     int introducedInLevel, int currentLevel) {
  const int64_t levelsPassed = int64_t(currentLevel) - introducedInLevel;
  const auto reaches = [&](int score) { return complexitySessions.back().HasUnlockedNextComplexity(score); };
  switch (complexitySessions.size()) {
    case 0: return Unlock(false, false);
    case 1: return Unlock(levelsPassed > 0 && reaches(trickyUnlockScoreRequirement), false);
    case 2: return Unlock(true, levelsPassed > 1 && reaches(crazyUnlockScoreRequirement));
    case 3: return Unlock(true, true);
    default: throw InvalidDataError("Invalid complexity data count!");
  }
}

}  // namespace TandrelBackend
