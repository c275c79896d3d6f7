#pragma once

#include <array>

#include "minigame/framework/FlowController.h"
#include "minigame/ui/actors/FireworksController.h"
#include "minigame/ui/screens/MinigameHUDUI.h"
#include "minigames/cards-memory/finger-dance/Counters.h"
#include "minigames/cards-memory/finger-dance/FingerDanceAudio.h"
#include "minigames/cards-memory/finger-dance/Sequence.h"
#include "minigames/cards-memory/finger-dance/SequenceElementGroup.h"

namespace Tandrel::FingerDance {

/// Two children watch one sequence, and each dances it on lanterns of their own. If both are right it grows,
/// if both are wrong it shrinks, and one who alone is right gets fireworks. Nothing is counted or praised.
class FingerDanceTwoPlayerMinigameController : public RoundFlowController {
 public:
  /// By ear, the lanterns only stir while the sequence is played.
  enum class GameMode { Normal, AudioMemory };
  enum class PlayerState { Answering, CorrectAnswer, WrongAnswer };
  struct Player {
    Ref<FireworksController> fireworks;
    Ref<SequenceElementGroup> group;
    Ref<Barrel> barrel;
    PlayerState state = PlayerState::Answering;
    int sequenceAnswerIndex = 0;
  };

  std::array<Player, 2> players;
  GameMode gameMode = GameMode::Normal;

 private:
  void OnEnableModule() override;
  void OnGameStartVisit() override;
  void OnRoundSetupVisit() override { LeaveRoundSetup(); }
  void StartCustomPrompt() override { _promptRoutine = StartRoutine(PlaySequenceRoutine()); }
  void StopCustomPrompt() override;
  void OnPromptLeave() override { SetInteractable(true); }
  void OnStartTimeoutEvent() override;

  Routine PlaySequenceRoutine();
  void SetInteractable(bool value);
  void SequenceElementSelected(Player& player, int index);
  Routine Decide();
  Routine Celebrate();

  Needs<FingerDanceAudio> _audio{*this};
  Needs<MinigameHUDUI> _hudUI{*this};
  Sequence _sequence;
  RoutineHandle _promptRoutine;
};

}  // namespace Tandrel::FingerDance
