#pragma once

#include "minigame/models/MinigameFlow.h"

namespace Tandrel::ZiduZezudor {

/// Counts right strikes in a row, and how much play they have taken. Pauses and help don't count, nor do they
/// break a streak.
class ZiduZezudorHotStreak : public MinigameModule {
 public:
  int triggerCount = 3;

  Event<> onStreakActive;  ///< The streak is full. Its count and time still stand; then it begins anew.
  Event<> onStreakEnd;

  int streakCount() const { return _streakCount; }
  /// Since the streak began anew, rather than since the last strike.
  float timeSinceLastHitSeconds() const { return _timeSinceLastHitSeconds; }

  void IncreaseStreak();
  void EndStreak();
  void Resetup();

 private:
  void OnEnableModule() override;
  void OnPhysicsStep() override;

  Needs<MinigameFlow> _flow{*this};
  int _streakCount = 0;
  float _timeSinceLastHitSeconds = 0;
};

}  // namespace Tandrel::ZiduZezudor
