#pragma once

#include "backend/lms/Records.h"
#include "engine/core/Asset.h"
#include "engine/core/Task.h"
#include "foundation/text/ProgressNumber.h"
#include "progress/PresentationType.h"

namespace Tandrel::Library {

/// How far the library is open to the learner: as far as their lessons have come, or further where a teacher
/// says so.
class LearnerProgressNumberForLibrary : public Asset {
 public:
  /// The learner's own, else their team's, as of the last fetch.
  std::optional<LMS::LibraryControl> libraryControl;

  /// Asks the back end for the team and the learner again. It never fails: what was known then serves.
  Task<> OnFetchLMSData();

  ProgressNumber GetProgressNumber() const;
  /// The lesson in which the learner last completed something, counted from 1.
  ProgressNumber learnerNumber() const;
  /// Fails with a FormatError for a control below zero.
  std::optional<ProgressNumber> controlNumber() const;
  /// Beginners read word by word, then phrases, then paragraphs.
  PresentationType FittingPresentation() const;
};

inline const AssetOf<LearnerProgressNumberForLibrary> progressNumberForLibrary("Progress Number For Library");

}  // namespace Tandrel::Library
