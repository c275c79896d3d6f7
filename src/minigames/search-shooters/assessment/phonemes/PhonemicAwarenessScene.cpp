#include "app-frame/audio/LoadableVOXAudioEvent.h"
#include "engine/core/Scene.h"
#include "literacy/words/Words.h"
#include "minigames/search-shooters/assessment/Section.h"
#include "minigames/search-shooters/assessment/office/Elements.h"
#include "minigames/search-shooters/assessment/phonemes/PhonemicAwarenessGameLogic.h"

namespace Tandrel::ReadingAssessor {

namespace {

/// Asks for the sound that is judged and says both words; only then do the stamps come. The last life's
/// loss brings the last words in place of another try.
class PhonemicAwarenessMinigameController : public SectionController {
  void OnEnableModule() override {
    SectionController::OnEnableModule();
    Listen(_lives->Get(0)->onLifeValueChanged, [this](int lives) {
      if (lives == 0) _affirmationSystem->TimeOut();
    });
  }

  void SetupRound() override {
    _logic->SetupRound(roundElements.targets.front(), _logic->DetermineTargetPhonemeIndices());
    LeaveRoundSetup();
  }

  void StartAudioPrompt() override { Speak(AudioPromptSequence()); }

  Routine AudioPromptSequence() {
    constexpr const char* questions[] = {"post-sounds.first.1", "post-sounds.middle.1", "post-sounds.last.1"};
    const Target round = roundElements.targets.front();
    _ui->OfferStamps(false);
    co_await office->Say(questions[_logic->phonemeIndex()]);
    _ui->Swell(0);
    co_await office->Say(round.target->audio);
    _ui->Swell(1);
    co_await office->Say(round.decoys.front()->audio);
    LeavePrompt();
  }

  void OnPromptLeave() override {
    SectionController::OnPromptLeave();
    _ui->OfferStamps(true);
  }

  void OnFinishErrorEvent() override { StartPrompt(); }

  Needs<PhonemicAwarenessGameLogic> _logic{*this};
  Needs<PhonemicAwarenessVisualPromptUI> _ui{*this};
  Needs<MinigameLives> _lives{*this};
  Needs<AffirmationSystem> _affirmationSystem{*this};
};

/// Compares cat and hat by their first, last and middle sounds.
class PhonemicAwarenessOnboardingController : public SectionTutorial {
  Routine OnboardingTutorialRoutine() override {
    const Target round{PicturedWord(Words()["cat"]), {PicturedWord(Words()["hat"])}};
    _logic->SetupRound(round, 0);
    co_await Tell("post-sounds.welcome.1");
    _ui->stamps->SetActive(true);
    co_await Tell("post-sounds.instructions.1");
    co_await Ask("post-sounds.instructions.2");
    _logic->SetupRound(round, 2);
    co_await Ask("post-sounds.instructions.3");
    _logic->SetupRound(round, 1);
    co_await Ask("post-sounds.instructions.4");
    _ui->OfferStamps(false);
    Conclude(FindVoice("post-sounds.finish.1"));
  }

  Routine Ask(std::string question) {
    co_await Tell(question);
    _ui->OfferStamps(true);
    co_await WaitForAnswer();
    while (!isAnswerRight) {
      _ui->OfferStamps(true);
      hands->PointAt({Mark(_ui->stamps->button(_logic->isCurrentRoundCorrect()))});
      co_await office->Say("post-sounds.wrong.1");
      co_await WaitForAnswer();
    }
    co_await office->Say("post-sounds.right.1");
  }

  Needs<PhonemicAwarenessGameLogic> _logic{*this};
  Needs<PhonemicAwarenessVisualPromptUI> _ui{*this};
};

}  // namespace

SCENE(PhonemicAwareness) {
  const auto game = AddPostOfficeGame(scene, "Weigh the Sounds");
  MakeSection(*game);
  game->Explain("post-sounds.help.1");
  const auto life = game->GetBelow<MinigameLives>()->Get(0);
  life->initialCount = life->maxCount = 3;

  game->Add<PhonemicAwarenessPairs>();
  game->Add<PhonemicAwarenessVisualPromptUI>();
  game->Add<PhonemicAwarenessGameLogic>();
  game->Add<PhonemicAwarenessMinigameController>();
  game->AddTutorial<PhonemicAwarenessOnboardingController>();
}

}  // namespace Tandrel::ReadingAssessor
