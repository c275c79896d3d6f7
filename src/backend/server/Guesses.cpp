#include "backend/server/Guesses.h"

#include <algorithm>

#include "engine/data/Text.h"

namespace TandrelBackend::Server {

std::string Guesses::KeyOfAccount(const Attempt& attempt) const {
  return HMACSHA256(_secret, "account " + attempt.sender + " " + ToLower(Trim(attempt.email)));
}

std::string Guesses::KeyOfPassword(const Attempt& attempt) const {
  return HMACSHA256(_secret, "password " + attempt.sender + " " + attempt.password);
}

bool Guesses::Admit(const Attempt& attempt, Clock::time_point now) {
  const std::lock_guard lock(_mutex);
  std::erase_if(_attempts,
                [&](const auto& entry) { return entry.second.next + std::chrono::hours(1) < now; });
  Attempts* const counted[] = {&_attempts[KeyOfAccount(attempt)], &_attempts[KeyOfPassword(attempt)]};
  if (std::ranges::any_of(
          counted, [&](const Attempts* made) { return made->count >= freeAttempts && now < made->next; }))
    return false;
  for (Attempts* made : counted) {
    const int doublings = ++made->count - freeAttempts;
    made->next = now;
    if (doublings >= 0)
      made->next += std::min(std::chrono::seconds(1 << std::min(doublings, 20)), longestWait);
  }
  return true;
}

void Guesses::Forgive(const Attempt& attempt) {
  const std::lock_guard lock(_mutex);
  _attempts.erase(KeyOfAccount(attempt));
  // Not all of them, or a guesser could have them forgotten by an own account with that password.
  if (const auto found = _attempts.find(KeyOfPassword(attempt)); found != _attempts.end())
    found->second.count = std::max(found->second.count - 1, 0);
}

}  // namespace TandrelBackend::Server
