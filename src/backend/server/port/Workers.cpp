#include "backend/server/port/Workers.h"

#include <algorithm>

namespace TandrelBackend::Server {

Workers::Workers(unsigned count) {
  while (_threads.size() < count) {
    _threads.emplace_back([this] {
      while (const std::function<void()> job = Next()) job();
    });
  }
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

std::function<void()> Workers::Next() {
  std::unique_lock lock(_mutex);
  _changed.wait(lock, [this] { return _isEnding || !_lines.empty(); });
  if (_isEnding) return {};
  _lines.splice(_lines.end(), _lines, _lines.begin());
  auto& jobs = _lines.back().jobs;
  std::function<void()> job = std::move(jobs.front());
  jobs.pop_front();
  if (jobs.empty()) _lines.pop_back();
  return job;
}

}  // namespace TandrelBackend::Server
