#include "minigame/models/MinigameScorer.h"

#include "minigame/models/MinigameLifecycle.h"

namespace Tandrel {

void MinigameScorer::OnEnableModule() {
  Listen(_lifecycle->onCorrectEvent, [this] {
    if (!_lifecycle->isAnswerShown()) CorrectEvent();
  });
  Listen(_lifecycle->onCloseMissEvent, &MinigameScorer::CloseMissEvent);
  Listen(_lifecycle->onErrorEvent, &MinigameScorer::ErrorEvent);
}

void MinigameScorer::totalScore(int value) {
  _totalScore = value;
  onTotalScoreChanged(value);
}

void MinigameScorer::CustomScoreEvent(int index) {
  CustomScoreIncrease(customScoreEventMultipliers.at(index));
}

}  // namespace Tandrel
