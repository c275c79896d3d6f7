#include "minigame/framework/MinigameAnalytics.h"

#include "minigame/models/MinigameCorrectnessCounter.h"
#include "minigame/models/MinigameInfo.h"
#include "minigame/models/MinigameTimekeeper.h"
#include "minigame/models/MinigameTimerWithGracePeriod.h"
#include "progress/MinigameVariables.h"

namespace Tandrel {

namespace {

using namespace MinigameVariables;

void Define(AnalyticsEvent& event, std::string verb, Parameters parameters = {}) {
  parameters.Add("minigame_id", StringReference(minigameId));
  parameters.Add("complexity", IntReference(complexityIndex));
  event.Define("Minigame", {}, std::move(verb), std::move(parameters));
}

const AssetOf<AnalyticsEvent> minigameStart("Minigame start", [](auto& event) { Define(event, "Started"); });
const AssetOf<AnalyticsEvent> minigameQuit("Minigame quit", [](auto& event) { Define(event, "Quit"); });
const AssetOf<AnalyticsEvent> minigameFinish("Minigame finish", [](auto& event) {
  Define(event, "Finished", {{"adaptiveness", FloatReference(gamingAdaptiveness)}});
});
const AssetOf<AnalyticsEvent> minigameFeedback("Minigame feedback", [](auto& event) {
  Define(event, "Judged", {{"feedback", IntReference(feedbackIndex)}});
});
const AssetOf<AnalyticsEvent> minigameRating("Minigame rating", [](auto& event) {
  Define(event, "Rated", {{"is_liked", BoolReference(isPositiveReview)}});
});
const AssetOf<AnalyticsEvent> literacyEvent("Minigame reading", [](auto& event) { Define(event, "Read"); });

}  // namespace

void MinigameGeneralAnalyticsTrigger::OnEnableModule() {
  Listen(_flow->gameStart->onVisit, [] { minigameStart->LogAnalyticsEvent(); });
  Listen(_flow->gameEnd->onVisit, [] { minigameFinish->LogAnalyticsEvent(); });
  Listen(_flow->feedbackScreen->onLeave, [] { minigameFeedback->LogAnalyticsEvent(); });
  Listen(_flow->ratingScreen->onLeave, [] { minigameRating->LogAnalyticsEvent(); });
  Listen(_flow->quit->onVisit, &MinigameGeneralAnalyticsTrigger::OnQuitVisit);
}

void MinigameGeneralAnalyticsTrigger::OnQuitVisit() {
  const auto timer = minigameBehaviour().GetModel<MinigameTimerWithGracePeriod>();
  if (!timer || !timer->isCompleted()) minigameQuit->LogAnalyticsEvent();
}

void MinigameLiteracyAnalyticsTrigger::OnEnableModule() {
  Listen(_lifecycle->onCorrectEventLate, [this](bool isLastTaskInSequence) {
    if (_mode == Mode::OnCorrect || isLastTaskInSequence) TriggerAnalyticsEvent();
  });
}

void MinigameLiteracyAnalyticsTrigger::TriggerAnalyticsEvent() {
  Parameters& parameters = literacyEvent->parameters;
  parameters["target_word"] = StringReference(_contentProvider->targetWord());
  parameters["target_phonemes"] = StringReference(_contentProvider->targetPhonemes());
  parameters["difficulty_level"] = IntReference(_contentProvider->targetDifficultyLevel());
  parameters["difficulty_value"] = FloatReference(_contentProvider->targetDifficultyValue());
  if (const auto timekeeper = minigameBehaviour().GetModel<MinigameTimekeeper>()) {
    parameters["prompt_seconds"] = FloatReference(timekeeper->promptTimeSeconds());
    parameters["task_seconds"] = FloatReference(timekeeper->taskSequenceTimeSeconds());
  }
  if (const auto counter = minigameBehaviour().GetModel<MinigameCorrectnessCounter>()) {
    parameters["errors"] = IntReference(counter->errorEventCount());
  }
  literacyEvent->LogAnalyticsEvent();
}

}  // namespace Tandrel
