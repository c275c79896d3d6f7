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
  /// The lesson up to which a teacher has opened the books: the learner's own control, else their team's.
  std::optional<LMS::LibraryControl> libraryControl;

  /// Updates `libraryControl` from the back end. Never fails: without an answer the known records are used.
  Task<> OnFetchLMSData();

  ProgressNumber GetProgressNumber() const;
  /// The lesson in which the learner last completed something, counted from 1.
  ProgressNumber learnerNumber() const;
  /// The level and lesson of `libraryControl`. Fails with a FormatError when either is negative.
  std::optional<ProgressNumber> controlNumber() const;
  /// The presentation for the learner's level: word by word up to 2, phrases up to 5, then paragraphs.
  PresentationType FittingPresentation() const;
};

inline const AssetOf<LearnerProgressNumberForLibrary> progressNumberForLibrary("Progress Number For Library");

}  // namespace Tandrel::Library
