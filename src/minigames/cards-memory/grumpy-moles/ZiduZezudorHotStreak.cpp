#include "minigames/cards-memory/grumpy-moles/ZiduZezudorHotStreak.h"

#include "engine/core/Time.h"

namespace Tandrel::ZiduZezudor {

void ZiduZezudorHotStreak::OnEnableModule() {
  Listen(_flow->gameStart->onVisit, &ZiduZezudorHotStreak::Resetup);
  Listen(_flow->gameStart->onLeave, &ZiduZezudorHotStreak::Resetup);
  Resetup();
}

void ZiduZezudorHotStreak::OnPhysicsStep() {
  if (_flow->gameStart->isCurrent()) _timeSinceLastHitSeconds += Time::fixedDelta;
}

void ZiduZezudorHotStreak::IncreaseStreak() {
  if (++_streakCount < triggerCount) return;
  onStreakActive();
  Resetup();
}

void ZiduZezudorHotStreak::EndStreak() {
  Resetup();
  onStreakEnd();
}

void ZiduZezudorHotStreak::Resetup() {
  _streakCount = 0;
  _timeSinceLastHitSeconds = 0;
}

}  // namespace Tandrel::ZiduZezudor
