#pragma once

#include "backend/lms/Messages.h"

namespace TandrelBackend {

/// Keeps the record of the last learner, which spares a request for as long as the team tells the same time
/// of its last change. Text that can't be read is thrown away.
struct LearnerCacheOperator {
  static void CacheLearner(const JSONNode& record);
  /// Takes the record only in place of another state of the same learner.
  static void Refresh(const JSONNode& record);
  /// Whatever its age.
  static std::optional<int> cachedLearnerId();
  /// Nothing unless it is that learner's, and current. It then also becomes the session's learner.
  static std::optional<JSONNode> TryRetrieveLearner(int learnerId);
  /// Takes a document that the back end has saved, if it is the cached learner's.
  static void UpdateLearnerProgress(int learnerId, const LMS::ProgressKind& kind, const JSONNode& answer,
                                    JSONNode document);
};

/// What the library keeps on the device belongs to one child.
struct LibraryLocalDataHandler {
  /// Takes back the reading time that is left over when the cached learner is another one.
  static void ResetDataOnLearnerSwitch(int learnerId);
};

}  // namespace TandrelBackend
