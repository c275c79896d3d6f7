#pragma once

#include <functional>
#include <optional>

#include "engine/data/DateTime.h"
#include "engine/data/JSONNode.h"
#include "foundation/Names.h"

namespace TandrelBackend {

/// What progress needs to know of the learner who is playing: who it is, and what is stored for them.
struct LearnerRecord {
  int id = 0;
  JSONNode lessonProgressJSON, libraryProgressJSON;

  /// Answers nothing while nobody is signed in or no learner is chosen.
  using Provider = std::function<std::optional<LearnerRecord>()>;
  /// Sets the function that `Current` asks, for the rest of the run.
  static void Subscribe(Provider provider);
  static std::optional<LearnerRecord> Current();
  /// Whether that learner is the current one; false for no id. Only the current learner's session may be
  /// saved.
  static bool IsCurrent(std::optional<int> learnerId);
};

/// Whether a progress document says nothing, as that of a new learner does.
bool IsEmptyDocument(const JSONNode& document);
/// A date of a progress document; fails with a FormatError.
DateTime ReadDate(const JSONNode& json);
std::optional<DateTime> ReadOptionalDate(const JSONNode& json);
/// Missing when there is no date.
JSONNode WriteDate(std::optional<DateTime> date);

}  // namespace TandrelBackend
