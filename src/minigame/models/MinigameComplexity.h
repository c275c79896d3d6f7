#pragma once

#include "minigame/framework/MinigameModule.h"

namespace Tandrel {

/// The level at which a game is played, and those that the learner has earned. Every game begins at Fun.
class MinigameComplexity : public MinigameModule {
 public:
  enum { Fun, Tricky, Crazy };

  Event<int> onIndexValueChanged;  ///< Raised on every write of the index, also of the same value.

  int index() const;
  /// Clamps the index to the three levels.
  void index(int value);
  /// At Fun nothing moves faster than the top speed, however well the child plays.
  float SpeedAtMost(float topSpeedAtFun, float bySkill) const {
    return index() == Fun ? std::min(bySkill, topSpeedAtFun) : bySkill;
  }
  /// The level's name.
  std::string type() const;

  bool hasUnlockedTricky() const;
  void hasUnlockedTricky(bool value);
  bool hasUnlockedCrazy() const;
  void hasUnlockedCrazy(bool value);

 private:
  void OnEnableModule() override;
};

}  // namespace Tandrel
