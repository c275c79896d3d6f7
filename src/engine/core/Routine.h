#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <utility>
#include <vector>

namespace Engine {

/// What a routine or a task waits for.
struct Wait {
  enum class For { Seconds, RealSeconds, EndOfFrame, Condition };

  For kind = For::Seconds;
  double seconds = 0;
  std::function<bool()> condition = nullptr;
};

inline Wait NextFrame() { return {}; }
/// Once this frame has been drawn; asked for at that very moment, it means the next frame's end.
inline Wait EndOfFrame() { return {.kind = Wait::For::EndOfFrame}; }
/// Game time; 0 seconds last until the next frame.
inline Wait Seconds(double seconds) { return {.seconds = seconds}; }
inline Wait RealSeconds(double seconds) { return {.kind = Wait::For::RealSeconds, .seconds = seconds}; }
/// The condition is checked once a frame, beginning with the next frame.
inline Wait Until(std::function<bool()> condition) {
  return {.kind = Wait::For::Condition, .condition = std::move(condition)};
}
inline Wait While(std::function<bool()> condition) {
  return Until([condition = std::move(condition)] { return !condition(); });
}

/// Work that spreads over frames. Write it as a coroutine with its parameters by value, and hand it to
/// Component::StartRoutine or to the co_await of another routine; by itself it does nothing.
///
///   Routine CountDown(int from) {
///     for (int left = from; left > 0; --left) {
///       label->text(Format("{0}", left));
///       co_await Seconds(1);
///     }
///   }
class [[nodiscard]] Routine {
 public:
  struct promise_type {
    Routine get_return_object() { return Routine(std::coroutine_handle<promise_type>::from_promise(*this)); }
    std::suspend_always initial_suspend() noexcept { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception() { error = std::current_exception(); }

    auto await_transform(Wait next) {
      struct Awaiter : std::suspend_always {
        promise_type& promise;
        void await_resume() const {
          if (promise.conditionError) std::rethrow_exception(std::exchange(promise.conditionError, nullptr));
        }
      };
      wait = std::move(next);
      return Awaiter{{}, *this};
    }
    std::suspend_always await_transform(Routine next) {
      nested = std::exchange(next._handle, {});
      return {};
    }
    /// Waits for a task and answers its result.
    template <class Awaited>
      requires requires(Awaited task) {
        task.isDone();
        task.Result();
      }
    auto await_transform(Awaited task) {
      struct Awaiter {
        Awaited task;
        bool await_ready() const { return task.isDone(); }
        void await_suspend(std::coroutine_handle<>) const {}
        auto await_resume() const { return task.Result(); }
      };
      if (!task.isDone()) wait = Until([task] { return task.isDone(); });
      return Awaiter{std::move(task)};
    }

    Wait wait;
    std::coroutine_handle<promise_type> nested;
    std::exception_ptr error, conditionError;
  };

  Routine(Routine&& other) noexcept : _handle(std::exchange(other._handle, {})) {}
  ~Routine() {
    if (_handle) _handle.destroy();
  }

 private:
  friend class RunningRoutine;
  explicit Routine(std::coroutine_handle<promise_type> handle) : _handle(handle) {}

  std::coroutine_handle<promise_type> _handle;
};

/// A routine under way, kept by its component and by whoever may want to stop it.
class RunningRoutine {
 public:
  explicit RunningRoutine(Routine routine);
  ~RunningRoutine();
  RunningRoutine(const RunningRoutine&) = delete;

  /// Ends the routine; one that stops itself runs on to its next wait and no further.
  void Stop();
  bool isRunning() const { return !_frames.empty() && !_isStopped; }

 private:
  friend class Routines;
  using Frame = std::coroutine_handle<Routine::promise_type>;

  void Resume();
  void Free();
  /// Whether the wait's condition holds. An exception from the condition comes out of the routine's co_await.
  bool IsMet();
  const Wait& wait() const { return _frames.back().promise().wait; }

  std::vector<Frame> _frames;  // the innermost last
  bool _isStopped = false;
  bool _isOnStack = false;
  int _waitingSince = 0;
  double _dueTime = 0;
};

using RoutineHandle = std::shared_ptr<RunningRoutine>;

/// Resumes what is due, in the order in which the waits began.
class Routines {
 public:
  void Start(const RoutineHandle& routine) { Step(routine); }
  void RunDue();
  void RunEndOfFrame();

 private:
  void Step(RoutineHandle routine);

  std::vector<RoutineHandle> _waiting, _due;
  std::vector<RoutineHandle> _atEndOfFrame;
};

}  // namespace Engine
