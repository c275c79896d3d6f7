#pragma once

#include "app-frame/audio/LoadableVOXAudioEvent.h"
#include "minigame/models/MinigameComplexity.h"
#include "minigame/models/MinigameInputStruggleDetector.h"
#include "minigame/models/MinigameLifecycle.h"
#include "minigame/models/rounds/MinigameTargets.h"
#include "minigame/models/rounds/WordBuilders.h"
#include "minigame/ui/MinigameAudio.h"
#include "minigame/ui/actors/MinigameVFXPlayer.h"
#include "minigame/ui/tutorial/MinigameHandUI.h"
#include "minigames/runners-builders/SpellingVoice.h"
#include "minigames/runners-builders/letterquest/LetterQuestSector.h"
#include "minigames/runners-builders/letterquest/LetterQuestTouchControl.h"
#include "minigames/runners-builders/letterquest/WordVine.h"

namespace Tandrel::LetterQuest {

/// What the scene hands to the rules.
struct LetterQuestMinigameData {
  Ref<LetterQuestTouchControl> touchControl;
  Ref<LetterQuestPlayer> player;
  Ref<WordVine> vine;
  Ref<Trail> levelGenerator;
  Ref<SceneObject> crazyMonster;  ///< Comes at the hardest level.
  Ref<Particles> confetti;
};

/// The sounds of the game's rules and of its tutorial.
class LetterQuestAudio : public MinigameAudio {
 public:
  const Ref<SFXAudioEvent> correctAnswer = FindEffect("letterquest-found");
  const Ref<VOXAudioEvent> instructions = FindVoice("letterquest.instructions.1"),
                           nextLetter = FindVoice("letterquest.next.1"),
                           lastLetter = FindVoice("letterquest.last.1");
};

/// A word is spelt from left to right, one piece in each sector. The right letter opens the way to the next.
class LetterQuestGameLogic : public GameLogicController {
 public:
  LetterQuestMinigameData data;

  Event<> onCorrectTarget, onErrorTarget;

  int taskSequenceCount() const { return int(_gpcBuilder->gpcText().count()); }
  bool isWordCompleted() const { return _gpcBuilder->isWordGuessComplete(); }
  /// Whether the piece that is wanted next is the word's last.
  bool isLastNextLetter() const { return _currentRoundTargetIndex + 1 >= taskSequenceCount(); }
  /// It counts on through the tutorial and all rounds.
  int sectorIndex() const { return _sectorIndex; }
  /// Nothing while no letters are up.
  Ref<LetterQuestTarget> rightLetter() const;

  void SetupGame();
  void CleanupGame();
  /// Takes the round's word apart, and brings up the letters for its first piece.
  void SetupRound(const RoundElements& roundElements);
  void SpawnSectorLetters();
  /// Waits until the frog has hopped on to the next sector, where all letters will be in view.
  Routine ReachSector();

  /// Says the sound of the letter that was picked, and sounds out the word that it has completed. Answers how
  /// many seconds that takes.
  float SoundOutPick();
  /// Says the wanted sound after a mistake, and announces a letter without a sound, of which the word doesn't
  /// tell.
  void SayHint();
  /// The hand shows the pull to the right letter, which then earns nothing.
  void ShowRightPull();

 private:
  void OnEnableModule() override;
  void OnFrame() override;
  void OnCorrectTargetSelected(Ref<LetterQuestTarget> target);
  void OnWrongTargetSelected(Ref<LetterQuestTarget> target);
  void HidePointer();
  void SendFrogOn();

  Needs<MinigameGPCBuilder> _gpcBuilder{*this};
  Needs<MinigameVFXPlayer> _vfxPlayer{*this};
  Needs<MinigameTargets> _targets{*this};
  Needs<MinigameHandUI> _handUI{*this};
  Needs<MinigameInputStruggleDetector> _inputStruggleDetector{*this};
  Needs<MinigameLifecycle> _lifecycle{*this};
  Needs<MinigameComplexity> _complexity{*this};
  Needs<MinigameFlow> _flow{*this};
  Needs<LetterQuestAudio> _audio{*this};
  Needs<SpellingVoice> _voice{*this};
  GameElementRef _word;
  RoundElements _processedRoundElements;
  PhonemeKey _pickedSound = PhonemeKey::NONE;
  int _currentRoundTargetIndex = 0, _sectorIndex = 0;
  int _mistakes = 0;  // in this sector
};

}  // namespace Tandrel::LetterQuest
