#pragma once

#include "engine/core/Component.h"
#include "engine/core/Time.h"
#include "foundation/variables/GenericReference.h"

namespace Zelmor {

/// Raises `onExecute` a delay after `Execute`, unless it is cancelled first: for a button that must be held
/// down.
class UIAction : public Component {
 public:
  FloatReference delay;   ///< In seconds.
  Event<float> onUpdate;  ///< Raised each frame of the wait, with the share of the delay that has passed.
  Event<> onExecute, onCancel;
  float timer = 0;

  /// Starts the wait, or goes on with one under way.
  void Execute() { _isArmed = true; }
  void Cancel() {
    Resetup();
    onCancel();
  }
  /// Ends the wait without raising `onCancel`.
  void Resetup() {
    timer = 0;
    _isArmed = false;
  }
  float timerNormal() const { return delay > 0 ? Clamp01(timer / delay) : 0; }

 private:
  void OnFrame() override {
    if (!_isArmed) return;
    timer += Time::delta();
    if (timer < delay) return onUpdate(timerNormal());
    onExecute();
    Resetup();
  }

  bool _isArmed = false;
};

}  // namespace Zelmor
