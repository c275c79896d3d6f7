#pragma once

#include "literacy/api/APICallHandler.h"

namespace TandrelBackend {

/// Brings each change of the current learner's progress to the back end, and tells the lessons who that
/// learner is.
///
/// A document is first put down on the device, under the id of the learner whose session it came from, and
/// stays there until the back end has it. What is left goes with the next save or fetch, or within a minute.
/// None replaces one in which the child has got further on another device: the session takes that one over
/// instead.
struct ProgressSaver {
  /// For the rest of the run; the app's start does that.
  static void Start();
  /// Tries all that waits, whichever of the account's learners' it is. It stops at the first network error,
  /// and answers it.
  static Task<std::optional<WebRequestError>> SendUnsent();
  /// Asks what the current learner has done on other devices. The wait ends with the answer, or after two
  /// seconds. A session that is behind is saved no more, and is replaced once no lesson or reading uses it.
  static Wait CatchUp();
  static bool hasUnsent();
};

// Every change is saved without these; they serve whoever must know that it has arrived. Each answers the
// back end's JSONNode, which the session and the cache have taken by then.

class UpdateLessonProgressAPICaller : public APICallEvent {
 public:
  Task<APIAnswer> APICallAsync() override;
};

class UpdateLibraryProgressAPICaller : public APICallEvent {
 public:
  Task<APIAnswer> APICallAsync() override;
};

inline const AssetOf<UpdateLessonProgressAPICaller> updateLessonProgressCaller("Update Lesson Progress");
inline const AssetOf<UpdateLibraryProgressAPICaller> updateLibraryProgressCaller("Update Library Progress");

}  // namespace TandrelBackend
