#pragma once

#include "minigame/models/MinigameInfo.h"
#include "minigame/models/MinigameOpinions.h"
#include "minigame/models/MinigameScorer.h"
#include "minigame/ui/screens/MinigameHushUI.h"

namespace Tandrel {

/// Shows the score on a treasure chest.
class MinigameScoreUI : public MinigameHushUI {
  void OnEnableModule() override;
  void Build(Hush& hush) override;
  Routine Praise();

  Needs<MinigameInfo> _info{*this};
  Needs<MinigameScorer> _scorer{*this};
};

/// Asks how hard the game was: the puffin yawns, beams or reels.
class MinigameFeedbackUI : public MinigameHushUI {
  void OnEnableModule() override { ShowDuring(flow->feedbackScreen); }
  void Build(Hush& hush) override;

  Needs<MinigameFeedback> _feedback{*this};
};

/// Asks whether the child liked the game: the puffin adores or refuses.
class MinigameRatingUI : public MinigameHushUI {
  void OnEnableModule() override { ShowDuring(flow->ratingScreen); }
  void Build(Hush& hush) override;
  void Rate(int index);

  Needs<MinigameRating> _rating{*this, Optional};
};

}  // namespace Tandrel
