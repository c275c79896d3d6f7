#include "app-frame/audio/LoadableVOXAudioEvent.h"
#include "engine/core/Scene.h"
#include "minigames/search-shooters/assessment/Section.h"
#include "minigames/search-shooters/assessment/alphabet/AlphabetAwarenessLogic.h"
#include "minigames/search-shooters/assessment/office/Elements.h"

namespace Tandrel::ReadingAssessor {

namespace {

/// Where the hand points at a stamp without covering its letter.
Mark Below(const Ref<GridButton>& stamp) { return Mark(stamp).Shifted({10, -56}); }

/// After a mistake the hand shows the letter, which is then named again.
class AlphabetAwarenessController : public SectionController {
  void SetupRound() override {
    _logic->SetupRound(roundElements.targets.front());
    LeaveRoundSetup();
  }

  void OnStartAudioPrompt() override {
    _logic->roundTimer->TogglePause(true);
    _grid->ToggleGridInteractability(isTaskOpen());
  }
  void OnFinishAudioPrompt() override { _logic->RunTimer(); }
  void OnPromptLeave() override {
    SectionController::OnPromptLeave();
    _grid->ToggleGridInteractability(true);
  }
  void OnFinishErrorEvent() override { Speak(Help()); }

  Routine Help() {
    _grid->ToggleGridInteractability(true);
    ShowAnswer(Below(_logic->rightButton()));
    co_await office->Say("post-letters.correction.1");
    co_await office->Say("post-letters.question.1");
    StartPrompt();
  }

  Needs<AlphabetAwarenessLogic> _logic{*this};
  Needs<GameWordsGridUI> _grid{*this};
};

class AlphabetAwarenessOnboardingController : public SectionTutorial {
  Routine OnboardingTutorialRoutine() override {
    using enum LetterKey;
    Target round{NamedLetter(A)};
    for (const LetterKey decoy : {B, C, D, E, F}) round.decoys.push_back(NamedLetter(decoy));
    _logic->SetupRound(round);
    co_await Tell("post-letters.welcome.1");
    co_await Tell("post-letters.start.1");
    co_await Tell("post-letters.question.1");
    _grid->ToggleGridInteractability(true);
    co_await office->Say(round.target->audio);
    _logic->RunTimer();

    co_await WaitForAnswer();
    while (!isAnswerRight) {
      _grid->ToggleGridInteractability(true);
      hands->PointAt({Below(_logic->rightButton())});
      co_await Tell("post-letters.fail.1");
      co_await WaitForAnswer();
    }
    Conclude(FindVoice("post-letters.finish.1"));
  }

  Needs<AlphabetAwarenessLogic> _logic{*this};
  Needs<GameWordsGridUI> _grid{*this};
};

}  // namespace

SCENE(AlphabetAwareness) {
  const auto game = AddPostOfficeGame(scene, "Find the Stamp");
  MakeSection(*game);
  game->Explain("post-letters.help.1");
  game->Add<AlphabetAwarenessLettersTargettingContentProvider>()->decoyPerRound = 5;
  const auto life = game->GetBelow<MinigameLives>()->Get(0);
  life->initialCount = life->maxCount = 3;

  const auto grid = game->Add<GameWordsGridUI>();
  const auto logic = game->Add<AlphabetAwarenessLogic>();
  logic->requiredScore = 12;
  logic->roundTimer = logic->Add<RoundTimer>();
  logic->roundTimer->sandglass = grid->At(Centre, {366, -378}).Add<SkeletonAnimation>("sandglass", 250);
  logic->roundTimer->onTimerZero += {logic, [=] { ++SectionResults()[game->info->id].outOfTime; }};
  game->Add<AlphabetAwarenessController>();
  game->AddTutorial<AlphabetAwarenessOnboardingController>();
}

}  // namespace Tandrel::ReadingAssessor
