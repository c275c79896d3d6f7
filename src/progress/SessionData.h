#pragma once

#include "foundation/ILoadable.h"
#include "foundation/events/GameEvent.h"
#include "foundation/variables/GenericReference.h"
#include "progress/LessonSession.h"

namespace TandrelBackend {

/// Holds the current learner's lesson progress for the whole run, and tells of each change.
class SessionData : public Asset {
 public:
  std::optional<LessonProgress::Session> session;  ///< Nothing until it is loaded.
  Event<> onValueChange;
  Event<> onTakenOver;  ///< The session has been replaced by a later one from another device.

  /// The session; like every report, it fails with a NullReferenceError when there is none.
  LessonProgress::Session& loadedSession();
  /// Lets a game run without a learner. Such a session is nobody's, so it is never saved.
  void CreateDummySessionIfNull();

  void ReportLessonStart();
  void ReportMinigameResult(const LessonProgress::MinigameResult& result);
  /// Records a game outside a lesson; the learner's place in the curriculum stays.
  void ReportFreePlay(const LessonProgress::MinigameResult& result);
  void ReportTutorialCompletion(const std::string& minigameId, int level);
  void ReportLessonStepCompletion(const LessonProgress::LessonStepEvent& lessonStepEvent);
  void SaveRandomLessonMatrix(int hash, LessonProgress::Session::Matrix matrix);
};

/// Makes the session from the record of the learner who has just been chosen. When that record can't be read,
/// the load fails and leaves no session.
class SessionDataLoader : public Asset, public ILoadable {
 public:
  IntReference sessionVersion = 2;  ///< The version that a new session gets.
  bool isDemo = false;              ///< Makes an empty session that belongs to no learner.

  Task<> LoadAsync() override;
  std::string description() const override { return "Loading " + name() + "..."; }
};

/// Tells when there is lesson progress to save: after each change of a session that is the current learner's.
class SessionDataValueChangeListener : public Component {
 public:
  Event<> onValueChange;

 private:
  void OnEnabled() override;
};

inline const AssetOf<SessionData> lessonSessionData("Session Data");
inline const AssetOf<SessionDataLoader> sessionDataLoader("Lesson Progress");
inline const AssetOf<SessionDataLoader> demoSessionDataLoader("Demo Lesson Progress",
                                                              [](auto& loader) { loader.isDemo = true; });
/// The learner has finished their first game of a level.
inline const AssetOf<GameEvent> onLevelStart("On Level Start");

}  // namespace TandrelBackend
