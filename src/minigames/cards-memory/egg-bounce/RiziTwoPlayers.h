#pragma once

#include "minigames/cards-memory/egg-bounce/RiziControllers.h"
#include "minigames/cards-memory/egg-bounce/RiziEgg.h"

namespace Tandrel::Rizi {

/// Two children keep the eggs going between them. The egg is launched once both hold their disks, and every
/// second hit scores.
class RiziGameLogic2P : public RiziGameLogic {
  bool OnDiskDownStartGameExtraCondition() const override { return freeDisks().empty(); }
  void ScoreAndCaveColourIncreased() override {
    if (data->bounceCount % 2 == 0) RiziGameLogic::ScoreAndCaveColourIncreased();
  }
};

/// Between two paddles an egg may fly steeper, and mustn't settle on one line.
class RiziMinigameData2P : public RiziMinigameData {
  void SetEggMovementRestrictions(RiziEgg& egg) override {
    egg.alternateMovementRestrictions = egg.enableConsecutivePaddleBounceModifier = true;
  }
};

/// Calls the child who has yet to press while the other one waits with a finger on the disk: nobody is idle
/// then, so no other help would come.
class PartnerCall : public MinigameModule {
  void OnPhysicsStep() override;

  Needs<RiziGameLogic> _logic{*this};
  Needs<RiziAudio> _audio{*this};
  float _secondsWaited = 0;
};

/// Lets the left player steer with the arrow keys, by simulating a finger on the left disk: a mouse serves
/// only one player.
class ArrowKeyPlayer : public MinigameModule {
  void OnFrame() override;
  void OnDisableModule() override { LetGo(); }
  void LetGo();

  Needs<MinigameInputDiskUI> _diskUI{*this};
  std::optional<float> _y;  // the simulated finger's height, while it is down
};

}  // namespace Tandrel::Rizi
