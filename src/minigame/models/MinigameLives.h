#pragma once

#include "foundation/variables/GenericVariable.h"
#include "minigame/framework/MinigameModule.h"

namespace Tandrel {

/// How many tries a player has left.
class Life : public Component {
 public:
  int initialCount = 1, maxCount = 1;
  Ref<IntVariable> outCount;  ///< Optional: gets each new count, before the event is raised.

  Event<int> onLifeValueChanged;

  int count() const { return _count; }
  /// Clamps the count to 0..`maxCount`.
  void count(int value);
  bool isAlive() const { return _count > 0; }
  void Resetup() { count(initialCount); }

 private:
  void OnFirstFrame() override;

  int _count = 0;
  bool _hasBeenSet = false;
};

/// The lives of a minigame's players.
class MinigameLives : public MinigameModule {
 public:
  const std::vector<Ref<Life>>& lives() const { return _lives; }
  /// Returns the life at that index, after adding any that are missing up to it.
  Ref<Life> Get(int index);
  void ResetupAll();

 private:
  std::vector<Ref<Life>> _lives;
};

}  // namespace Tandrel
