#include "minigames/search-shooters/assessment/Section.h"
#include "app-frame/audio/LoadableVOXAudioEvent.h"
#include "engine/core/App.h"
#include "minigame/models/MinigameLifecycle.h"
#include "minigame/ui/MinigameAffirmationAudio.h"
#include "minigame/ui/screens/MinigameVisualPromptUI.h"
#include "minigame/ui/screens/ScreensAfterGame.h"
#include "minigame/ui/tutorial/MinigameHandUI.h"
#include "minigames/search-shooters/assessment/office/PostOffice.h"

namespace Tandrel::ReadingAssessor {

const AssetOf<SceneLoaderSet> progressCheckerScenes("Progress checker scenes", [](SceneLoaderSet& set) {
  for (const char* scene :
       {"AlphabetAwareness", "PhonemicAwareness", "WordReading", "NonsenseWordReading", "ProgressSheet"})
    set.items.push_back(AssetOf<SceneLoader>(scene));
});

std::map<std::string, SectionResult>& SectionResults() {
  return RunState<std::map<std::string, SectionResult>>();
}

namespace {

// The usual lines speak of a wrong pick and of time being up, which a sandglass or a last life would belie.
const AssetOf<AffirmationAudioSet> postAffirmations("Post affirmations", [](AffirmationAudioSet& set) {
  set.fallback = usualAffirmations;
  set.lines[AffirmationType::SlowError] = FindVoice("post.again.1");
  set.lines[AffirmationType::TimeOut] = FindVoice("post.closing.1");
  set.lines[AffirmationType::MinigameFinish] = FindVoice("post.closing.1");
});

/// In seconds, however long the tutorial takes. Mostly the rules or the game's own clock end it before.
constexpr float longestSection = 235;

class Section : public MinigameModule {
  void OnEnableModule() override {
    Listen(_flow->initialize->onVisit, [this] { _info->isOnboardingFinished(false); });
    Listen(_flow->onBoardingAwake->onVisit,
           [this] { After(longestSection, [this] { _flow->gameEnd->Set(); }); });
    Listen(_flow->gameStart->onVisit, [this] { result() = {}; });
    Listen(_flow->roundSetup->onVisit, [this] { _isFirstTry = true; });
    Listen(_lifecycle->onCorrectEvent, [this] { Count(true); });
    Listen(_lifecycle->onErrorEvent, [this] { Count(false); });
    Listen(_flow->exit->onVisit, [this] { Get<SceneSequenceLoader>()->LoadNextScene(); });
  }

  void Count(bool isRight) {
    if (!std::exchange(_isFirstTry, false)) return;
    ++result().asked;
    result().rightAtFirstTry += isRight;
  }

  SectionResult& result() const { return SectionResults()[_info->id]; }

  Needs<MinigameInfo> _info{*this};
  Needs<MinigameFlow> _flow{*this};
  Needs<MinigameLifecycle> _lifecycle{*this};
  bool _isFirstTry = false;
};

}  // namespace

Ref<Minigame> AddPostOfficeGame(Scene& scene, const std::string& title, const std::string& customer) {
  const auto game = scene.Add<Minigame>(title);
  game->timer->mainDuration = std::chrono::seconds(165);
  game->timer->gracePeriodDuration = std::chrono::seconds(20);
  game->GetBelow<MinigameAffirmationAudio>()->affirmationAudioSet = postAffirmations;
  game->GetBelow<MinigameVisualPromptUI>()->enabled(false);  // words come on an envelope
  game->Add<PostOffice>(customer);
  game->Add<MinigameHandUI>();
  return game;
}

void MakeSection(Minigame& game) {
  game.GetBelow<MinigameFeedbackUI>()->enabled(false);
  game.GetBelow<MinigameRatingUI>()->enabled(false);
  game.Add<Section>()->Attach<SceneSequenceLoader>(progressCheckerScenes);
}

}  // namespace Tandrel::ReadingAssessor
