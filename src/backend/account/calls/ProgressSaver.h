#pragma once

#include "engine/data/JSONNode.h"
#include "literacy/api/APICallHandler.h"

namespace TandrelBackend {

/// Brings each change of the current learner's progress to the back end, and tells the lessons who that
/// learner is.
///
/// A progress document is first stored on the device, under the id of the learner whose session it came from,
/// and stays there until the back end has it. An unsent document is tried again with the next save or fetch,
/// and every 20 seconds. What the child has done on another device meanwhile is joined with it, and the
/// session takes that over.
struct ProgressSaver {
  /// Saves every change from now on. The app's start calls it.
  static void Start();
  /// Sends the waiting documents of all the account's learners, up to the first network error.
  static Task<> SendUnsent();
  /// A learner's record from the back end, with what this device hasn't sent yet.
  static JSONNode WithUnsent(JSONNode record);
  /// A learner's record from the back end. This device takes in what is new there, and sends again what the
  /// back end has lost.
  static Task<WebResult<JSONNode>> FetchRecord(int learnerId);
  /// Asks what the current learner has done on other devices. The wait ends with the answer, or after two
  /// seconds. A session that lacks something is replaced once no lesson or reading uses it.
  static Wait CatchUp();
  static bool hasUnsent();
};

// `ProgressSaver` runs these callers at every change; await one only to know that the save has arrived. Each
// answers the back end's JSONNode, which the session and the cache have taken by then.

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
