#pragma once

#include "engine/core/Asset.h"
#include "engine/core/Event.h"
#include "engine/core/Routine.h"
#include "engine/data/TimeSpan.h"
#include "foundation/Names.h"

namespace Zelmor {

/// A countdown as an asset, so that components of any scene can follow it.
class Timer : public Asset {
 public:
  TimeSpan defaultStartingTime;
  Event<float> onValueChanged;

  /// The seconds left.
  float value() const { return _value; }
  float startingTime() const { return float(defaultStartingTime.totalSeconds()); }
  /// The share of the starting time that has run down, from 0 to 1.
  float timeNormal() const;

  void SetTime(float value);
  void AddTime(float value) { SetTime(_value + value); }
  void ResetTime() { SetTime(startingTime()); }
  /// Counts down from the seconds that are left. Start it on a component.
  Routine StartTimer(Event<> onComplete = {});

 private:
  float _value = 0;
};

}  // namespace Zelmor
