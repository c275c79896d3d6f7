#include "engine/core/Ease.h"

#include "engine/core/Math.h"

namespace Engine {

float Eased(Ease ease, float t) {
  const float left = 1 - t;
  switch (ease) {
    case Ease::Linear: return t;
    case Ease::In: return t * t * t;
    case Ease::Out: return 1 - left * left * left;
    case Ease::InOut: return t * t * (3 - 2 * t);
    case Ease::OutBack: return 1 - left * left * (2.7f * left - 1.7f);
    case Ease::OutElastic: return t <= 0 ? 0 : 1 - std::pow(2.f, -9 * t) * std::cos(t * pi * 4.5f);
  }
  return t;
}

}  // namespace Engine
