#pragma once

#include "engine/core/Component.h"
#include "engine/core/Time.h"
#include "foundation/Names.h"

namespace Tandrel::DOva {

/// Counts game time, for a scene to start and stop by its events. It begins paused.
class Stopwatch : public Component {
 public:
  float elapsedSeconds() const { return _elapsedSeconds; }
  bool isPaused() const { return _isPaused; }

  void Run() { Unpause(); }
  void Stop() { Pause(); }
  void Pause() { _isPaused = true; }
  void Unpause() { _isPaused = false; }
  void Add(float seconds) { _elapsedSeconds += seconds; }
  void Set(float seconds) { _elapsedSeconds = seconds; }
  void Reset() { Set(0); }

 private:
  void OnFrame() override {
    if (!_isPaused) Add(Time::delta());
  }

  float _elapsedSeconds = 0;
  bool _isPaused = true;
};

}  // namespace Tandrel::DOva
