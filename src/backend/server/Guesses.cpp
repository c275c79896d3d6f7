#include "backend/server/Guesses.h"

#include <algorithm>

#include "engine/data/Crypto.h"
#include "engine/data/Text.h"
#include "foundation/Names.h"

namespace TandrelBackend::Server {

/// The key is a hash, so that it stays short however long an e-mail the guesser sends.
static std::string GuessKey(const std::string& sender, const std::string& email) {
  return SHA256(sender + " " + ToLower(Trim(email)));
}

bool Guesses::Admit(const std::string& sender, const std::string& email, Clock::time_point now) {
  const std::lock_guard lock(_mutex);
  const std::string key = GuessKey(sender, email);
  if (const auto found = _attempts.find(key);
      found != _attempts.end() && found->second.count >= freeAttempts && now < found->second.next)
    return false;
  std::erase_if(_attempts,
                [&](const auto& entry) { return entry.second.next + std::chrono::hours(1) < now; });
  Attempts& attempts = _attempts[key];
  const int doublings = ++attempts.count - freeAttempts;
  attempts.next = now;
  if (doublings >= 0)
    attempts.next += std::min(std::chrono::seconds(1 << std::min(doublings, 20)), longestWait);
  return true;
}

void Guesses::Forgive(const std::string& sender, const std::string& email) {
  const std::lock_guard lock(_mutex);
  _attempts.erase(GuessKey(sender, email));
}

}  // namespace TandrelBackend::Server
