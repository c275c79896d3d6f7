#pragma once

#include <span>

#include "engine/core/Asset.h"

namespace Engine {

/// A filter for the sources that name it: a narrow, slightly overdriven band, as from a small radio.
class OutputGroup : public Asset {
 public:
  /// The band lies between the two frequencies, in hertz. A drive above 1 makes loud sounds rough.
  explicit OutputGroup(float lowest = 450, float highest = 3400, float drive = 2.5f)
      : _lowest(lowest), _highest(highest), _drive(drive) {}

  /// The samples of one moment stand side by side.
  void Filter(std::span<float> samples, int channels, int rate) const;

 private:
  const float _lowest, _highest, _drive;
};

inline const AssetOf<OutputGroup> radioOutput("Radio");

}  // namespace Engine
