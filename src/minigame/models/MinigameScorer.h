#pragma once

#include "foundation/variables/GenericReference.h"
#include "minigame/framework/MinigameModule.h"

namespace Tandrel {

class MinigameLifecycle;

/// Adds up the points of a minigame, for as long as its scene lasts.
class MinigameScorer : public MinigameModule {
 public:
  IntReference correctEventScore = 1, closeMissEventScore = 0, errorEventScore = 0;
  std::vector<IntReference> customScoreEventMultipliers;  ///< The points of `CustomScoreEvent`.

  Event<int> onTotalScoreChanged;

  int totalScore() const { return _totalScore; }
  void totalScore(int value);

  // The lifecycle's events call these three; a game calls them only for answers that bypass the lifecycle.
  void CorrectEvent() { CustomScoreIncrease(correctEventScore); }
  void CloseMissEvent() { CustomScoreIncrease(closeMissEventScore); }
  void ErrorEvent() { CustomScoreIncrease(errorEventScore); }

  void CustomScoreEvent(int index);
  void CustomScoreIncrease(int scoreIncrease) { totalScore(_totalScore + scoreIncrease); }

 private:
  void OnEnableModule() override;

  Needs<MinigameLifecycle> _lifecycle{*this};
  int _totalScore = 0;
};

}  // namespace Tandrel
