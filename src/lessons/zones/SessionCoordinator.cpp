#include "lessons/zones/SessionCoordinator.h"

#include "engine/core/Log.h"
#include "engine/device/Preferences.h"
#include "progress/LearnerRecord.h"
#include "progress/LibrarySessionData.h"
#include "progress/SessionData.h"

namespace Tandrel::FriendZones {

static DateTime LastLesson() {
  const auto& session = lessonSessionData->session;
  return session && !session->isStartingPlayer() ? session->lastCompletedLessonActivityTimestamp : DateTime();
}

/// When the learner last read. A session without any book bears the time at which it was made, which doesn't
/// count.
static DateTime LastReading() {
  const auto& session = librarySessionData->session;
  const bool hasRead = session && (!session->isNewSession() || session->hasCurrentBookProgress());
  return hasRead ? session->lastSessionTimestamp : DateTime();
}

SessionCoordinator::SessionCoordinator(int sessionDurationMinutes)
    : _sessionDurationMinutes(sessionDurationMinutes),
      _key("Friend zone sessions"),
      _lastLesson(LastLesson()) {
  if (const auto learner = LearnerRecord::Current()) _key += " " + ToText(learner->id);
  Load();
  if (!_sessions.empty() && std::max(_lastLesson, LastReading()) > _sessions.back().endTimestamp)
    _sessions.clear();
}

float SessionCoordinator::shareUsed() const {
  std::vector<Session> today = _sessions;
  std::erase_if(today, [](const Session& play) { return play.endTimestamp.date() != DateTime::Today(); });
  if (today.empty()) return 0;
  return float((today.back().endTimestamp - today.front().startTimestamp).totalSeconds() / 60 /
               _sessionDurationMinutes);
}

void SessionCoordinator::StartTrackSession(const std::string& gameId) {
  _sessions.push_back({int(_sessions.size()), gameId, DateTime::Now()});
}

void SessionCoordinator::StopTrackSession() {
  if (_sessions.empty() || !_sessions.back().isRunning()) return;
  _sessions.back().endTimestamp = DateTime::Now();
  Save();
}

void SessionCoordinator::Load() {
  if (!Preferences::Has(_key)) return;
  try {
    const JSONNode plays = JSONNode::Parse(Preferences::Get(_key).text());
    for (const JSONNode& play : plays.elements()) {
      _sessions.push_back({play["sessionId"].integer(), play["gameId"].text(),
                           ReadDate(play["startTimestamp"]), ReadDate(play["endTimestamp"])});
    }
  } catch (const Error& error) {
    Log::Warning(_key + " can't be read: " + error.what());
    _sessions.clear();
  }
}

void SessionCoordinator::Save() const {
  JSONNode plays = JSONNode::Array();
  for (const Session& play : _sessions) {
    plays.Add(JSONNode::Object()
                  .Set("sessionId", play.sessionId)
                  .Set("gameId", play.gameId)
                  .Set("startTimestamp", WriteDate(play.startTimestamp))
                  .Set("endTimestamp", WriteDate(play.endTimestamp)));
  }
  Preferences::Set(_key, plays.ToJSONText());
}

}  // namespace Tandrel::FriendZones
