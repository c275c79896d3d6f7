#pragma once

#include "app-frame/scenery/Puffin.h"
#include "minigame/models/MinigameFlow.h"

namespace Tandrel {

/// Takes a game's own puffin away while another screen shows him.
class OnlyPuffin : public MinigameModule {
 public:
  explicit OnlyPuffin(const Ref<Puffin>& puffin)
      : OnlyPuffin([puffin](bool isThere) { puffin->SetActive(isThere); }) {}
  /// For a puffin who comes and goes in a way of his own.
  explicit OnlyPuffin(std::function<void(bool isThere)> show) : _show(std::move(show)) {}

 private:
  void OnEnableModule() override {
    Listen(_flow->onInterrupted, [this](bool isInterrupted) { _show(!isInterrupted); });
    Listen(_flow->onBoardingEnd->onVisit, [this] { _show(false); });
    Listen(_flow->onBoardingEnd->onLeave, [this] { _show(true); });
    Listen(_flow->scoreScreen->onVisit, [this] { _show(false); });
  }

  Needs<MinigameFlow> _flow{*this};
  const std::function<void(bool)> _show;
};

}  // namespace Tandrel
