#include "backend/server/port/Workers.h"

#include <algorithm>
#include <utility>

namespace TandrelBackend::Server {

Workers::Workers(unsigned count, unsigned mostForOneSender) : _mostForOneSender(mostForOneSender) {
  while (_threads.size() < count) _threads.emplace_back([this] { Work(); });
}

Workers::~Workers() {
  const std::lock_guard lock(_mutex);
  _isEnding = true;
  _changed.notify_all();
}

void Workers::Add(const std::string& sender, std::function<void()> job) {
  const std::lock_guard lock(_mutex);
  auto line = std::ranges::find(_lines, sender, &Line::sender);
  if (line == _lines.end()) line = _lines.insert(line, {sender});
  line->jobs.push_back(std::move(job));
  _changed.notify_one();
}

void Workers::Work() {
  const auto mayGoOn = [this](const Line& line) {
    return !line.jobs.empty() && line.running < _mostForOneSender;
  };
  std::unique_lock lock(_mutex);
  while (!_isEnding) {
    const auto line = std::ranges::find_if(_lines, mayGoOn);
    if (line == _lines.end()) {
      _changed.wait(lock);
      continue;
    }
    _lines.splice(_lines.end(), _lines, line);
    std::function<void()> job = std::move(line->jobs.front());
    line->jobs.pop_front();
    ++line->running;
    lock.unlock();
    std::exchange(job, {})();
    lock.lock();
    if (--line->running == 0 && line->jobs.empty()) _lines.erase(line);
  }
}

}  // namespace TandrelBackend::Server
