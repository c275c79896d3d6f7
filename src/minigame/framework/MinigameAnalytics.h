#pragma once

#include "backend/analytics/AnalyticsEvent.h"
#include "minigame/models/MinigameFlow.h"
#include "minigame/models/MinigameLifecycle.h"
#include "minigame/models/rounds/MinigameContentProvider.h"

namespace Tandrel {

/// Logs that a game has started, finished or been quit, and what the learner thought of it.
class MinigameGeneralAnalyticsTrigger : public MinigameModule {
  void OnEnableModule() override;
  void OnQuitVisit();

  Needs<MinigameFlow> _flow{*this};
};

/// Logs what the learner has read. A game that teaches reading adds it.
class MinigameLiteracyAnalyticsTrigger : public MinigameModule {
 public:
  enum class Mode { OnCorrect, OnSequenceFinished };

  explicit MinigameLiteracyAnalyticsTrigger(Mode mode = Mode::OnCorrect) : _mode(mode) {}

  void TriggerAnalyticsEvent();

 private:
  void OnEnableModule() override;

  const Mode _mode;
  Needs<MinigameLifecycle> _lifecycle{*this};
  Needs<MinigameContentProviderBase> _contentProvider{*this};
};

}  // namespace Tandrel
