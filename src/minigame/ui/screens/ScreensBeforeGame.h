#pragma once

#include "minigame/models/MinigameComplexity.h"
#include "minigame/models/MinigameHandedness.h"
#include "minigame/models/MinigameInfo.h"
#include "minigame/ui/screens/MinigameHushUI.h"

namespace Tandrel {

/// Offers the levels as a calm, a bumpy and a wild sea. Those not yet earned are grey, under a padlock.
class MinigameComplexityUI : public MinigameHushUI {
  void OnEnableModule() override { ShowDuring(flow->complexityScreen); }
  void Build(Hush& hush) override;
  Routine Welcome(std::vector<Choice> levels);

  Needs<MinigameComplexity> _complexity{*this};
};

/// Asks for a high five: children give it with the hand that they use.
class MinigameHandednessUI : public MinigameHushUI {
  void OnEnableModule() override { ShowDuring(flow->handednessScreen); }
  void Build(Hush& hush) override;

  Needs<MinigameHandedness> _handedness{*this};
};

/// Names the game and waits for the child to start it.
class MinigameTitleUI : public MinigameHushUI {
 public:
  MinigameTitleUI() : MinigameHushUI(Question, false) {}

 private:
  void OnEnableModule() override { ShowDuring(flow->titleScreen); }
  void Build(Hush& hush) override;

  Needs<MinigameInfo> _info{*this};
};

/// Closes the tutorial, and waits until the child is ready to play alone.
class MinigameOnBoardingEndUI : public MinigameHushUI {
  void OnEnableModule() override { ShowDuring(flow->onBoardingEnd); }
  void Build(Hush& hush) override;
};

}  // namespace Tandrel
