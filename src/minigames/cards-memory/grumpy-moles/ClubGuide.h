#pragma once

#include "minigame/ui/tutorial/MinigameHandUI.h"
#include "minigames/cards-memory/grumpy-moles/ZiduZezudorGameLogic.h"

namespace Tandrel::ZiduZezudor {

/// Shows how to strike: a hand slides the lollipop from the disk to a mole, until the child takes the disk.
/// The tutorial asks for it, and it also starts when a child touches an angry mole instead of the disk.
class ClubGuide : public MinigameModule {
 public:
  void ShowWayTo(const ZiduZezudorMole& mole, int times);

 private:
  void OnEnableModule() override;
  void OnFrame() override;
  void OnMolePoked(ZiduZezudorMole& mole);
  void Stop();

  Needs<MinigameFlow> _flow{*this};
  Needs<ZiduZezudorGameLogic> _logic{*this};
  Needs<ZiduZezudorAudio> _audio{*this};
  Needs<MinigameInputDiskUI> _diskUI{*this};
  Needs<MinigameInputLollipopUI> _lollipopUI{*this};
  Needs<MinigameHandUI> _hands{*this};
  Ref<LollipopUI> _shownLollipop;
};

}  // namespace Tandrel::ZiduZezudor
