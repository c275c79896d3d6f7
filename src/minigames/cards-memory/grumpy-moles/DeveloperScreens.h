#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "foundation/variables/GenericReference.h"
#include "minigame/models/MinigameTimerWithGracePeriod.h"
#include "minigame/ui/MinigameUI.h"
#include "minigames/cards-memory/grumpy-moles/ZiduZezudorHotStreak.h"

namespace Tandrel::ZiduZezudor {

/// Shows a developer how likely each kind of mole is, and the time that is left.
class DebugStatsUI : public MinigameUI {
 public:
  DebugStatsUI(FloatReference happyMoleSpawnChance, FloatReference angryMoleSpawnChance);

 private:
  void OnEnableModule() override { ShowDuring(_flow->gameStart); }
  void OnFrame() override;

  Needs<MinigameFlow> _flow{*this};
  Needs<MinigameTimerWithGracePeriod> _timer{*this};
  const FloatReference _happyMoleSpawnChance, _angryMoleSpawnChance;
  Ref<Label> _moleSpawnChanceText, _timerText;
};

/// Lets a developer simulate strikes with two buttons, and see what the streak does to the clock.
class ZiduZezudorTimeTestUI : public MinigameUI {
 public:
  ZiduZezudorTimeTestUI();

 private:
  void OnEnableModule() override;
  void OnPhysicsStep() override;
  void UpdateHitTexts();

  Needs<MinigameFlow> _flow{*this};
  Needs<MinigameTimerWithGracePeriod> _timer{*this};
  Needs<ZiduZezudorHotStreak> _hotStreak{*this};
  Ref<ProgressBar> _timerFill;
  Ref<Label> _clockText, _timePressedText, _sinceLastHitText, _timeAfterBoostText;
};

}  // namespace Tandrel::ZiduZezudor
