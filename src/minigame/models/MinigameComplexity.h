#pragma once

#include "minigame/framework/MinigameModule.h"

namespace Tandrel {

/// The level at which a game is played, and those that the learner has earned. Every game begins at Fun.
class MinigameComplexity : public MinigameModule {
 public:
  enum { Fun, Tricky, Crazy };

  Event<int> onIndexValueChanged;  ///< With every choice, also the same one again.

  int index() const;
  /// An index beyond the levels is the nearest of them.
  void index(int value);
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
