#pragma once

#include "minigame/models/MinigameFlow.h"

namespace Tandrel::ZiduZezudor {

/// Counts correct strikes in a row, and the playing time that they took. A pause or the help neither adds to
/// that time nor breaks the streak.
class ZiduZezudorHotStreak : public MinigameModule {
 public:
  int triggerCount = 3;

  /// The streak has reached `triggerCount`. Handlers can still read its count and time, which are reset
  /// afterwards.
  Event<> onStreakActive;
  Event<> onStreakEnd;

  int streakCount() const { return _streakCount; }
  /// The playing time since the streak was last reset, not since the last strike.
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
