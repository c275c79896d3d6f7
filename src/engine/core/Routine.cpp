#include "engine/core/Routine.h"

#include "engine/core/Log.h"
#include "engine/core/Time.h"

namespace Engine {

RunningRoutine::RunningRoutine(Routine routine) { _frames.push_back(std::exchange(routine._handle, {})); }

RunningRoutine::~RunningRoutine() { Free(); }

void RunningRoutine::Stop() {
  _isStopped = true;
  if (!_isOnStack) Free();
}

void RunningRoutine::Free() {
  while (!_frames.empty()) {
    const Frame frame = _frames.back();
    _frames.pop_back();
    frame.destroy();
  }
}

void RunningRoutine::Resume() {
  _isOnStack = true;
  while (!_frames.empty() && !_isStopped) {
    const Frame frame = _frames.back();
    frame.resume();
    if (const Frame nested = std::exchange(frame.promise().nested, {})) {
      _frames.push_back(nested);
    } else if (const std::exception_ptr error = frame.promise().error) {
      Guard("routine", [&] { std::rethrow_exception(error); });
      _isStopped = true;
    } else if (frame.done()) {
      _frames.pop_back();
      frame.destroy();
    } else {
      break;
    }
  }
  _isOnStack = false;
  if (_isStopped) Free();
}

bool RunningRoutine::IsMet() {
  Routine::promise_type& promise = _frames.back().promise();
  if (!promise.wait.condition) return true;
  bool isMet = true;
  _isOnStack = true;  // the condition may stop the routine, which holds it
  try {
    isMet = promise.wait.condition();
  } catch (...) {
    promise.conditionError = std::current_exception();
  }
  _isOnStack = false;
  if (_isStopped) Free();
  return isMet;
}

void Routines::Step(RoutineHandle routine) {
  routine->Resume();
  if (!routine->isRunning()) return;
  const Wait& wait = routine->wait();
  if (wait.kind == Wait::For::EndOfFrame) {
    _atEndOfFrame.push_back(std::move(routine));
    return;
  }
  routine->_waitingSince = Time::frame();
  routine->_dueTime =
      wait.seconds + (wait.kind == Wait::For::RealSeconds ? Time::unscaledNow() : Time::now());
  _waiting.push_back(std::move(routine));
}

void Routines::RunDue() {
  const double now = Time::now(), unscaledNow = Time::unscaledNow();
  const int frame = Time::frame();
  _due.swap(_waiting);
  for (RoutineHandle& routine : _due) {
    if (!routine->isRunning()) continue;
    const Wait& wait = routine->wait();
    const bool isTime = routine->_waitingSince < frame &&
                        routine->_dueTime <= (wait.kind == Wait::For::RealSeconds ? unscaledNow : now);
    if (isTime && routine->IsMet()) {
      Step(std::move(routine));
    } else if (routine->isRunning()) {
      _waiting.push_back(std::move(routine));
    }
  }
  _due.clear();
}

void Routines::RunEndOfFrame() {
  for (const RoutineHandle& routine : std::exchange(_atEndOfFrame, {})) {
    if (routine->isRunning()) Step(routine);
  }
}

}  // namespace Engine
