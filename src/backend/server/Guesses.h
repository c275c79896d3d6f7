#pragma once

#include <chrono>
#include <map>
#include <mutex>
#include <string>

namespace TandrelBackend::Server {

/// Slows down whoever tries password after password. Attempts count for one account from one network address,
/// so that a stranger's guesses never keep the account's owner waiting.
class Guesses {
 public:
  using Clock = std::chrono::steady_clock;

  static constexpr int freeAttempts = 5;
  static constexpr std::chrono::seconds longestWait{60};

  /// Counts an attempt, unless it comes too early: after the free ones the wait begins at a second and
  /// doubles.
  bool Admit(const std::string& sender, const std::string& email, Clock::time_point now = Clock::now());
  /// Forgets the attempts, once the password was right.
  void Forgive(const std::string& sender, const std::string& email);

 private:
  struct Attempts {
    int count = 0;
    Clock::time_point next;
  };

  std::mutex _mutex;
  std::map<std::string, Attempts> _attempts;
};

}  // namespace TandrelBackend::Server
