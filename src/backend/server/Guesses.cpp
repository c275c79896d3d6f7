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

std::string Guesses::KeyOfBoth(const Attempt& attempt) const {
  return HMACSHA256(_secret, "both " + KeyOfAccount(attempt) + KeyOfPassword(attempt));
}

bool Guesses::Admit(Attempt& attempt, Clock::time_point now) {
  const std::lock_guard lock(_mutex);
  const auto isOld = [&](Clock::time_point time) { return time + std::chrono::hours(1) < now; };
  std::erase_if(_attempts, [&](const auto& entry) { return isOld(entry.second.next); });
  std::erase_if(_right, [&](const auto& entry) { return isOld(entry.second); });
  const auto admit = [&](Attempts& made) {
    if (made.count >= freeAttempts && now < made.next) return false;
    const int doublings = ++made.count - freeAttempts;
    made.next = now;
    if (doublings >= 0)
      made.next += std::min(std::chrono::seconds(1 << std::min(doublings, 20)), longestWait);
    return true;
  };
  attempt.isOfKnownPassword = _right.contains(KeyOfBoth(attempt));
  // The account's own attempts always count, also when the password has to wait. Or a guesser would know the
  // account's password by its being the only one that isn't told to wait.
  return admit(_attempts[KeyOfAccount(attempt)]) &&
         (attempt.isOfKnownPassword || admit(_attempts[KeyOfPassword(attempt)]));
}

void Guesses::Forgive(const Attempt& attempt, Clock::time_point now) {
  const std::lock_guard lock(_mutex);
  _attempts.erase(KeyOfAccount(attempt));
  _right[KeyOfBoth(attempt)] = now;
  const auto found = _attempts.find(KeyOfPassword(attempt));
  if (attempt.isOfKnownPassword || found == _attempts.end()) return;
  // Only this one, or a guesser could have them all forgotten by an own account with that password.
  found->second = {std::max(found->second.count - 1, 0), now};
}

}  // namespace TandrelBackend::Server
