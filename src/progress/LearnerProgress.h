#pragma once

#include <span>

#include "engine/data/DateTime.h"
#include "foundation/variables/GenericReference.h"
#include "progress/MinigameStats.h"

namespace TandrelBackend {

namespace LessonProgress {
struct ComplexitySession;
}

/// Writes what the learner has done into their session, from the variables of `LessonPosition` and
/// `MinigameVariables`.
class LearnerProgressReporter : public Asset {
 public:
  /// Outside a lesson it changes the game's own record alone. A game that is reported again with
  /// the same time takes the place of its first report.
  void ReportMinigameResult(const MinigameStats& stats, bool hasLiteracyAdaptivenessModule,
                            DateTime time = DateTime::Now());
  /// A learner who leaves the game before its end isn't shown the tutorial again.
  void ReportTutorialCompletion();
  /// Records the lesson's start time when the step is its first.
  void EvaluateLessonStepStart();
  void ReportLessonStepCompletion();
};

enum class ComplexityUnlockMode { LessonProgressRequirement, NoLessonProgressRequirement };

/// Reads how the learner has done in the running game into the variables of `MinigameVariables`.
class LearnerProgressLoader : public Asset {
 public:
  /// The best score that the next easier complexity must have reached.
  IntReference trickyUnlockScoreRequirement = 5, crazyUnlockScoreRequirement = 5;
  ComplexityUnlockMode complexityUnlockMode = ComplexityUnlockMode::LessonProgressRequirement;

  void LoadMinigameSession();
  /// Reads the gaming adaptiveness of the chosen complexity; call it after that choice.
  void LoadComplexitySession();
  void EvaluateComplexityUnlock(std::span<const LessonProgress::ComplexitySession> complexitySessions,
                                int introducedInLevel, int currentLevel);
};

inline const AssetOf<LearnerProgressReporter> learnerProgressReporter("Learner Progress Reporter");
inline const AssetOf<LearnerProgressLoader> learnerProgressLoader("Learner Progress Loader");

}  // namespace TandrelBackend
