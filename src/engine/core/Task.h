#pragma once

#include <coroutine>
#include <exception>
#include <memory>
#include <optional>
#include <utility>
#include <vector>

#include "engine/core/Error.h"
#include "engine/core/Routine.h"

namespace Engine {

/// What tasks of all results share: whether the work has ended, and who waits for that.
class TaskState {
 public:
  ~TaskState();

  bool isDone() const { return _isDone; }
  bool isFailed() const { return bool(_error); }
  void End(std::exception_ptr error = nullptr);
  /// Resumes the coroutine with the frame's other continuations once the work has ended.
  void Continue(std::coroutine_handle<> waiting) { _waiting.push_back(waiting); }
  void ThrowIfFailed();

 private:
  std::vector<std::coroutine_handle<>> _waiting;
  std::exception_ptr _error;
  bool _isDone = false, _wasAsked = false;
};

/// The continuations that are due, and every task under way: they end with the run.
class Tasks {
 public:
  static void RunDue();
  static void EndAll();
  static void Began(std::coroutine_handle<> task);
  static void Ended(std::coroutine_handle<> task);
};

namespace Detail {

template <class T>
struct ResultOf : TaskState {
  std::optional<T> value;
  T Get() { return *value; }
};
template <>
struct ResultOf<void> : TaskState {
  void Get() {}
};

template <class T>
struct Returns {
  std::shared_ptr<ResultOf<T>> state = std::make_shared<ResultOf<T>>();
  template <class U = T>
  void return_value(U&& value) {
    state->value.emplace(std::forward<U>(value));
    state->End();
  }
};
template <>
struct Returns<void> {
  std::shared_ptr<ResultOf<void>> state = std::make_shared<ResultOf<void>>();
  void return_void() { state->End(); }
};

}  // namespace Detail

/// Asynchronous work with a result. It runs at once to its first wait and on from there on the main
/// thread; it outlives scenes, so check after each wait that whoever it works for is still there.
/// Write it as a coroutine with its parameters by value. An error that nobody waits for is logged.
///
///   Task<std::string> ReadStory(std::string address) {
///     const Response response = co_await Get(address);
///     co_return response.text;
///   }
template <class T = void>
class Task {
 public:
  struct promise_type : Detail::Returns<T> {
    promise_type() { Tasks::Began(std::coroutine_handle<promise_type>::from_promise(*this)); }
    ~promise_type() { Tasks::Ended(std::coroutine_handle<promise_type>::from_promise(*this)); }
    Task get_return_object() { return Task(this->state); }
    std::suspend_never initial_suspend() noexcept { return {}; }
    std::suspend_never final_suspend() noexcept { return {}; }
    void unhandled_exception() { this->state->End(std::current_exception()); }

    Task<void> await_transform(Wait wait);
    template <class Awaited>
    Awaited&& await_transform(Awaited&& awaited) {
      return std::forward<Awaited>(awaited);
    }
  };

  bool isDone() const { return _state->isDone(); }
  bool isFailed() const { return _state->isFailed(); }
  /// The task's result; throws the error of a task that has failed.
  T Result() const {
    if (!isDone()) throw InvalidOperationError("The task is still under way");
    _state->ThrowIfFailed();
    return _state->Get();
  }

  bool await_ready() const { return isDone(); }
  void await_suspend(std::coroutine_handle<> waiting) const { _state->Continue(waiting); }
  T await_resume() const { return Result(); }

 private:
  template <class>
  friend class TaskSource;
  explicit Task(std::shared_ptr<Detail::ResultOf<T>> state) : _state(std::move(state)) {}

  std::shared_ptr<Detail::ResultOf<T>> _state;
};

/// A task that code ends by hand, for work that answers through a callback.
template <class T = void>
class TaskSource {
 public:
  Task<T> task() const { return Task<T>(_state); }

  template <class... Value>
  void End(Value&&... value) const {
    if (_state->isDone()) return;
    if constexpr (sizeof...(Value) > 0) _state->value.emplace(std::forward<Value>(value)...);
    _state->End();
  }
  void Fail(std::exception_ptr error) const {
    if (!_state->isDone()) _state->End(std::move(error));
  }

 private:
  std::shared_ptr<Detail::ResultOf<T>> _state = std::make_shared<Detail::ResultOf<T>>();
};

/// A task that ends with the wait; it belongs to no component.
Task<> After(Wait wait);

/// Waits for the task's end without taking its result or throwing its error.
template <class T>
Wait UntilDone(Task<T> task) {
  return Until([task] { return task.isDone(); });
}

template <class T>
Task<void> Task<T>::promise_type::await_transform(Wait wait) {
  return After(std::move(wait));
}

}  // namespace Engine
