#include "minigame/models/MinigameLives.h"

#include <algorithm>

#include "engine/core/Error.h"

namespace Tandrel {

// A count that the game has set before the first frame is kept.
void Life::OnFirstFrame() {
  if (!_hasBeenSet) Resetup();
}

void Life::count(int value) {
  _hasBeenSet = true;
  value = std::max(0, std::min(value, maxCount));
  if (std::exchange(_count, value) == value) return;
  if (outCount) outCount->value(value);
  onLifeValueChanged(value);
}

Ref<Life> MinigameLives::Get(int index) {
  if (index < 0) throw OutOfRangeError("There is no life " + std::to_string(index), "index");
  while (int(_lives.size()) <= index) _lives.push_back(Named(std::to_string(_lives.size())).Add<Life>());
  return _lives[index];
}

void MinigameLives::ResetupAll() {
  for (const Ref<Life>& life : std::vector(_lives)) life->Resetup();
}

}  // namespace Tandrel
