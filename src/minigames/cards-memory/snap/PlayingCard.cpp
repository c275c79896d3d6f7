#include "minigames/cards-memory/snap/PlayingCard.h"

#include <algorithm>

namespace Tandrel::Snap {

void PlayingCard::Linger(float seconds, bool isMatch) {
  const auto move = [=, this](float share) {
    const float swing = std::sin(share * pi * (isMatch ? 2 : 6));
    lingeringPart().localPosition(isMatch ? Vec3(0, .55f * std::abs(swing))
                                          : Vec3(.3f * swing * (1 - share), 0));
  };
  Animate({.seconds = std::min(seconds, .7f), .step = move, .isPrompt = true});
  _isLingering = true;
  After(seconds, [this] { _isLingering = false; });
}

void PlayingCard::AfterLingering(Event<> action) {
  if (!_isLingering) return action();
  After(While([this] { return _isLingering; }), [action] { action(); });
}

}  // namespace Tandrel::Snap
