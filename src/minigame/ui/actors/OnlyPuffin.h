#pragma once

#include "app-frame/scenery/Puffin.h"
#include "minigame/models/MinigameFlow.h"

namespace Tandrel {

/// Takes a game's own puffin away while another screen shows him.
class OnlyPuffin : public MinigameModule {
 public:
  explicit OnlyPuffin(Ref<Puffin> puffin) : _puffin(std::move(puffin)) {}

 private:
  void OnEnableModule() override {
    Listen(_flow->onInterrupted, [this](bool isInterrupted) { _puffin->SetActive(!isInterrupted); });
    Listen(_flow->onBoardingEnd->onVisit, [this] { _puffin->SetActive(false); });
    Listen(_flow->onBoardingEnd->onLeave, [this] { _puffin->SetActive(true); });
    Listen(_flow->scoreScreen->onVisit, [this] { _puffin->SetActive(false); });
  }

  Needs<MinigameFlow> _flow{*this};
  const Ref<Puffin> _puffin;
};

}  // namespace Tandrel
