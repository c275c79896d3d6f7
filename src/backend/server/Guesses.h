#pragma once

#include <chrono>
#include <map>
#include <mutex>
#include <string>

#include "engine/data/Crypto.h"
#include "foundation/Names.h"

namespace TandrelBackend::Server {

/// Slows down whoever tries password after password on one account, or one password on account after account.
/// Attempts count for one network address, so that a stranger's guesses never keep the account's owner
/// waiting. Nor do they keep a class waiting that signs in from the same address: right passwords don't
/// count, and where a password was right within the last hour, its wrong tries on other accounts don't
/// matter.
class Guesses {
 public:
  using Clock = std::chrono::steady_clock;

  static constexpr int freeAttempts = 5;
  static constexpr std::chrono::seconds longestWait{60};

  struct Attempt {
    std::string sender, email, password;
    /// Set by `Admit` when the password was right for the account within the last hour, so it doesn't count.
    bool isOfKnownPassword = false;
  };

  /// Counts an attempt, unless it comes too early: after the free ones the wait begins at a second and
  /// doubles.
  bool Admit(Attempt& attempt, Clock::time_point now = Clock::now());
  /// Tells that the password was right: forgets the attempts on the account, and this one of the password.
  void Forgive(const Attempt& attempt, Clock::time_point now = Clock::now());

 private:
  struct Attempts {
    int count = 0;
    Clock::time_point next;
  };

  // The keys are hashes, so that they stay short and tell no password.
  std::string KeyOfAccount(const Attempt& attempt) const;
  std::string KeyOfPassword(const Attempt& attempt) const;
  std::string KeyOfBoth(const Attempt& attempt) const;

  const std::string _secret = RandomBytes(32);
  std::mutex _mutex;
  std::map<std::string, Attempts> _attempts;
  std::map<std::string, Clock::time_point> _right;  // when a password was last right for its account
};

}  // namespace TandrelBackend::Server
