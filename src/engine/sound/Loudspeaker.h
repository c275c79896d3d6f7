#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/core/Event.h"

namespace Engine {

class AudioClip;
class Card;
class OutputGroup;

/// The app's sound output. A run that opens none is silent, and its sounds still take their time.
struct Loudspeaker {
  /// Opens the machine's sound card in the background, so that the start needn't wait for it, and another one
  /// whenever it is lost. The app is silent until there is one.
  static void OpenCard();
  /// Raised once there is a card, and for each next one: it has no sounds yet, so those under way have to be
  /// played on.
  static Event<>& onOpened();

  /// Has `Hear` answer what would be heard next from the left, in `rate` samples a second.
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
  Voice(Voice&&) = default;
  Voice& operator=(Voice&& other) noexcept {
    std::swap(_card, other._card);
    std::swap(_source, other._source);
    return *this;
  }
  ~Voice();

  /// Begins so many seconds into the clip.
  void Play(const AudioClip& clip, const Tuning& tuning, const OutputGroup* group, float from = 0);
  void Tune(const Tuning& tuning);
  void Pause();
  void Unpause();
  void Stop();
  /// Whether nothing of it is left to hear.
  bool isOver() const;

 private:
  bool hasSource() const { return !_card.expired(); }
  int State() const;

  std::weak_ptr<Card> _card;  ///< The source goes with it.
  uint32_t _source = 0;
};

}  // namespace Engine
