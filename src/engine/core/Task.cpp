#include "engine/core/Task.h"

#include <unordered_set>

#include "engine/core/App.h"
#include "engine/core/Log.h"

namespace Engine {

namespace {

struct Work {
  std::vector<std::coroutine_handle<>> due;
  std::unordered_set<void*> underWay;
};

Work& work() {
  static Work work;
  return work;
}

}  // namespace

TaskState::~TaskState() {
  if (_error && !_wasAsked) Guard("task", [this] { std::rethrow_exception(_error); });
}

void TaskState::End(std::exception_ptr error) {
  _isDone = true;
  _error = std::move(error);
  for (const auto& waiting : std::exchange(_waiting, {})) work().due.push_back(waiting);
}

void TaskState::ThrowIfFailed() {
  _wasAsked = true;
  if (_error) std::rethrow_exception(_error);
}

void Tasks::RunDue() {
  while (!work().due.empty()) {
    for (const auto& continuation : std::exchange(work().due, {})) continuation.resume();
  }
}

void Tasks::EndAll() {
  work().due.clear();
  while (!work().underWay.empty()) {
    std::coroutine_handle<>::from_address(*work().underWay.begin()).destroy();
  }
  work().due.clear();
}

void Tasks::Began(std::coroutine_handle<> task) { work().underWay.insert(task.address()); }
void Tasks::Ended(std::coroutine_handle<> task) { work().underWay.erase(task.address()); }

static Routine EndAfter(Wait wait, TaskSource<> source) {
  try {
    co_await std::move(wait);
  } catch (...) {
    co_return source.Fail(std::current_exception());
  }
  source.End();
}

Task<> After(Wait wait) {
  const TaskSource<> source;
  App::Current().routines.Start(std::make_shared<RunningRoutine>(EndAfter(std::move(wait), source)));
  return source.task();
}

}  // namespace Engine
