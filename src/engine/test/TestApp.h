#pragma once

#include <gtest/gtest.h>

#include "engine/core/App.h"
#include "engine/device/Files.h"

namespace Engine {

/// An app for one test: no display, no sound card, a clock that the test turns. An error in the log that
/// the test doesn't expect fails it.
class TestApp : public testing::Test {
 protected:
  TestApp();
  ~TestApp() override;

  /// Loads a scene and runs its first frame.
  Ref<Scene> Play(const std::string& scene);
  Ref<Scene> Play(void (*build)(Scene&));
  /// Turns the clock in steps of a sixtieth of a second.
  void Run(float seconds);
  /// Runs frames until the task has ended; for work that takes its own time, such as a web request.
  template <class T>
  T Await(const Task<T>& task) {
    for (int left = 10'000; !task.isDone() && left > 0; --left) RunBriefly();
    return task.Result();
  }
  /// How many errors have been logged since the last call. These no longer fail the test.
  int TakeErrors();

  TemporaryFolder folder;  ///< Holds the app's data.
  App app;
  std::vector<std::string> log;

 private:
  void RunBriefly();

  LogHandler _handlerBefore;
  int _errors = 0;
};

}  // namespace Engine
