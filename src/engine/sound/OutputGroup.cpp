#include "engine/sound/OutputGroup.h"

#include <cmath>

#include "engine/core/Math.h"

namespace Engine {

namespace {

/// Follows a signal slowly, and so keeps what lies below its frequency.
class LowPass {
 public:
  LowPass(float frequency, int rate) : _share(1 - std::exp(-2 * pi * frequency / float(rate))) {}
  float operator()(float sample) { return _level += _share * (sample - _level); }

 private:
  const float _share;
  float _level = 0;
};

}  // namespace

void OutputGroup::Filter(std::span<float> samples, int channels, int rate) const {
  for (int channel = 0; channel < channels; ++channel) {
    LowPass bass[] = {{_lowest, rate}, {_lowest, rate}}, band[] = {{_highest, rate}, {_highest, rate}};
    for (size_t i = channel; i < samples.size(); i += channels) {
      float sample = samples[i];
      for (LowPass& low : bass) sample -= low(sample);
      sample = std::tanh(_drive * sample);
      for (LowPass& low : band) sample = low(sample);
      samples[i] = sample;
    }
  }
}

}  // namespace Engine
