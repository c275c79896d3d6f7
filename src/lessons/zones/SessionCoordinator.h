#pragma once

#include <vector>

#include "engine/data/DateTime.h"
#include "foundation/Names.h"

namespace Tandrel::FriendZones {

/// One play of one game.
struct Session {
  int sessionId = 0;
  std::string gameId;
  DateTime startTimestamp = {}, endTimestamp = {};

  bool isRunning() const { return startTimestamp != DateTime() && endTimestamp == DateTime(); }
};

/// Keeps the time that a learner has for games with their friends: some minutes after each day's lesson, and
/// again after every further lesson or book. The device remembers the plays of each learner.
class SessionCoordinator {
 public:
  /// Loads the plays of the current learner.
  explicit SessionCoordinator(int sessionDurationMinutes = 20);

  bool isEligible() const { return isLessonTodayDone() && !areSessionsTodayDone(); }
  bool isLessonTodayDone() const { return _lastLesson.date() == DateTime::Today(); }
  bool areSessionsTodayDone() const { return shareUsed() >= 1; }
  /// The share of today's time that is used, from the start of the first play to the end of the last, gaps
  /// included.
  float shareUsed() const;

  void StartTrackSession(const std::string& gameId);
  void StopTrackSession();

 private:
  void Load();
  void Save() const;

  int _sessionDurationMinutes;
  std::string _key;
  DateTime _lastLesson;  ///< Not set for a learner who has done no lesson.
  std::vector<Session> _sessions;
};

}  // namespace Tandrel::FriendZones
