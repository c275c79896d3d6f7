#pragma once

#include <array>

#include "minigame/framework/FlowController.h"
#include "minigame/models/MinigameInputStruggleDetector.h"
#include "minigame/ui/actors/FireworksController.h"
#include "minigame/ui/screens/MinigameHUDUI.h"
#include "minigame/ui/tutorial/MinigameHandUI.h"
#include "minigames/cards-memory/finger-dance/Counters.h"
#include "minigames/cards-memory/finger-dance/FingerDanceAudio.h"
#include "minigames/cards-memory/finger-dance/Sequence.h"
#include "minigames/cards-memory/finger-dance/SequenceElementGroup.h"

namespace Tandrel::FingerDance {

/// Two children watch one sequence, and each repeats it on lanterns of their own. If both are right it grows,
/// and if both are wrong it shrinks. If only one is right, that player gets fireworks and a new sequence
/// starts. No answers are counted and no affirmations are played. When nobody touches a lantern for a while,
/// a hand shows the rest of the sequence to whoever hasn't finished, so that the other needn't wait for ever.
class FingerDanceTwoPlayerMinigameController : public RoundFlowController {
 public:
  /// In `AudioMemory` the lanterns don't shine while the sequence is played: they only sound and wobble.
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
  void ShowTheWay();

  Needs<FingerDanceAudio> _audio{*this};
  Needs<MinigameHUDUI> _hudUI{*this};
  Needs<MinigameHandUI> _hands{*this};
  Sequence _sequence;
  RoutineHandle _promptRoutine;
  bool _showsTheWay = false;
};

}  // namespace Tandrel::FingerDance
