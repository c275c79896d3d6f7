#pragma once

#include <condition_variable>
#include <deque>
#include <functional>
#include <list>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

namespace TandrelBackend::Server {

/// Threads that do jobs. Senders take turns, and each gets only a share of the threads, so that a sender of
/// many or long jobs delays nobody but itself.
class Workers {
 public:
  Workers(unsigned count, unsigned mostForOneSender);
  /// Waits for the jobs that have begun, and drops the others.
  ~Workers();

  void Add(const std::string& sender, std::function<void()> job);

 private:
  struct Line {
    std::string sender;
    std::deque<std::function<void()>> jobs;
    unsigned running = 0;
  };

  void Work();

  const unsigned _mostForOneSender;
  std::mutex _mutex;
  std::condition_variable _changed;
  std::list<Line> _lines;
  bool _isEnding = false;
  std::vector<std::jthread> _threads;
};

}  // namespace TandrelBackend::Server
