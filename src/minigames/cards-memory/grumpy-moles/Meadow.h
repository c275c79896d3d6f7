#pragma once

#include "app-frame/scenery/Puffin.h"
#include "minigames/cards-memory/grumpy-moles/ZiduZezudorGameLogic.h"

namespace Tandrel::ZiduZezudor {

class Sun;

/// The island behind the burrows. It also shows the game's state: the sun is the clock, the stars on the club
/// are the streak, and the puffin cheers from the corner opposite the disk.
class Meadow : public MinigameModule {
 public:
  Meadow();

 private:
  void OnEnableModule() override;
  void OnFrame() override;
  void AddBoat();
  void ShowPuffin(bool value);
  void Cheer();

  Needs<MinigameFlow> _flow{*this};
  Needs<MinigameTimerWithGracePeriod> _timer{*this, Optional};
  Needs<ZiduZezudorGameLogic> _logic{*this};
  Needs<ZiduZezudorHotStreak> _hotStreak{*this};
  Needs<Club> _club{*this};
  Ref<Sun> _sun;
  Ref<Visual> _dusk;
  Ref<Puffin> _leftPuffin, _rightPuffin;
};

}  // namespace Tandrel::ZiduZezudor
