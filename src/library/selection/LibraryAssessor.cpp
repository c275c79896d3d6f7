#include "library/selection/LibraryAssessor.h"

#include "app-frame/remote/RemoteVariable.h"
#include "engine/core/Log.h"
#include "foundation/variables/TimeSpanVariable.h"
#include "progress/LibrarySessionData.h"
#include "progress/LibraryVariables.h"

namespace Tandrel::Library {

using LibraryVariables::isFTUE, LibraryVariables::remainingReadingTime;

static constexpr char ownTimes[] = R"({
  "cooldown_days": 0, "cooldown_hours": 1, "cooldown_minutes": 0,
  "readingtime_main_minutes": 6, "readingtime_main_seconds": 0,
  "readingtime_grace_minutes": 2, "readingtime_grace_seconds": 0,
  "readingtime_expiration_minutes": 60, "readingtime_expiration_seconds": 0})";

static const AssetOf<JSONRemoteVariable> libraryRemoteConfig("Library Config", [](JSONRemoteVariable& text) {
  text.Bind("library_config", ownTimes);
});

LibraryRemoteConfigurables LibraryRemoteConfigurables::Parse(const std::string& text) {
  const JSONNode json = JSONNode::Parse(text);
  const auto number = [&](const std::string& key) {
    if (!json[key].isWhole()) throw InvalidDataError("The library's configuration lacks the number " + key);
    return json[key].integer();
  };
  const auto readingTime = [&](const std::string& kind) {
    const std::string key = "readingtime_" + kind;
    return TimeSpanVariable{0, 0, number(key + "_minutes"), number(key + "_seconds")}.timeSpan();
  };
  const TimeSpanVariable cooldown{number("cooldown_days"), number("cooldown_hours"),
                                  number("cooldown_minutes"), 0};
  return {cooldown.timeSpan(), readingTime("main"), readingTime("grace"), readingTime("expiration")};
}

LibraryRemoteConfigurables LibraryRemoteConfigurables::Current() {
  try {
    return Parse(libraryRemoteConfig->GetValue());
  } catch (const Error& error) {
    Log::Warning(error.what());
    return Parse(ownTimes);
  }
}

void LibraryAssessor::OnBookSelectionEnter() {
  availability = GetNextBookActivity();
  LibraryVariables::isOnCooldown->value(isOnCooldown());
}

DateTime LibraryAssessor::GetNextBookActivity() {
  const LibraryProgress::Session& session = librarySessionData->loadedSession();
  const DateTime last = session.lastSessionTimestamp;
  isFTUE->value(session.isNewSession() && !session.hasCurrentBookProgress());
  const bool isStampedByWrongClock = last > DateTime::Now();
  if (isFTUE->value() || isStampedByWrongClock) return DateTime::Now();
  if (remainingReadingTime->value() > 0) {
    if (last + _configuration.readingTimeExpirationDuration >= DateTime::Now()) return last;
    remainingReadingTime->value(0);
  }
  return last + _configuration.cooldownDuration;
}

void LibraryAssessor::ForceExpireCooldown() {
  if (isOnCooldown()) availability = DateTime::Now();
}

}  // namespace Tandrel::Library
