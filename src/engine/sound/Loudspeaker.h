#pragma once

#include <cstdint>
#include <utility>
#include <vector>

namespace Engine {

class AudioClip;
class OutputGroup;

/// The app's sound output. A run that opens none is silent, and its sounds still take their time.
struct Loudspeaker {
  /// Opens the machine's sound card in the background, so that the start needn't wait for it. Without a card
  /// the app stays silent.
  static void OpenCard();

  /// Has `Hear` answer what would be heard next, one channel of `rate` samples a second.
  static void OpenMemory();
  static std::vector<float> Hear(float seconds);
  static constexpr int rate = 48000;
};

/// One clip on its way to the loudspeaker.
class Voice {
 public:
  struct Tuning {
    float volume = 1, pitch = 1;
    bool loops = false;
  };

  Voice() = default;
  Voice(Voice&& other) noexcept : _source(std::exchange(other._source, 0)) {}
  Voice& operator=(Voice&& other) noexcept {
    std::swap(_source, other._source);
    return *this;
  }
  ~Voice();

  void Play(const AudioClip& clip, const Tuning& tuning, const OutputGroup* group);
  void Tune(const Tuning& tuning);
  void Pause();
  void Unpause();
  void Stop();
  /// Whether nothing of it is left to hear.
  bool isOver() const;

 private:
  int State() const;

  uint32_t _source = 0;
};

}  // namespace Engine
