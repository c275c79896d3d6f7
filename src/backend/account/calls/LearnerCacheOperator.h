#pragma once

#include "backend/lms/Messages.h"

namespace TandrelBackend {

/// Keeps the record of the last learner on the device. That spares a request for as long as the team's record
/// names the same `lastModified` for the learner.
struct LearnerCacheOperator {
  static void CacheLearner(const JSONNode& record);
  /// Replaces the cached record if it is another state of the same learner. One that was damaged in the back
  /// end's database is left out, since the device's copy has to mend it.
  static void Refresh(const JSONNode& record);
  /// The id of the cached learner, whether or not the record is still current.
  static std::optional<int> cachedLearnerId();
  /// The cached record, if it is that learner's, whether or not it is still current; else missing.
  static JSONNode CachedRecordOf(int learnerId);
  /// The cached record, if it is that learner's and still current. The learner is then also loaded into the
  /// session.
  static std::optional<JSONNode> TryRetrieveLearner(int learnerId);
  /// Puts a progress document that the back end has saved into the cached record, if that is the same
  /// learner's.
  static void UpdateLearnerProgress(int learnerId, const LMS::ProgressKind& kind, const JSONNode& answer,
                                    JSONNode document);
};

/// Keeps one child's left-over reading time from passing to the next child.
struct LibraryLocalDataHandler {
  /// Resets the remaining reading time when the cached learner is another one.
  static void ResetDataOnLearnerSwitch(int learnerId);
};

}  // namespace TandrelBackend
