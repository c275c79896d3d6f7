#pragma once

#include <optional>

#include "engine/data/TimeSpan.h"
#include "minigame/models/MinigameFlow.h"

namespace Tandrel {

class MinigameAffirmationAudio;
class MinigameInfo;
class MinigameInputDiskUI;
class MinigameQuickHelpUI;
class MinigameTimerWithGracePeriod;

/// Notices a child who is stuck: one who is expected to act and does nothing, and one who touches the screen
/// in vain. It follows the flow, the affirmations, the disks and all fingers by itself; a game reports what
/// else counts as an input, and the flow controller the answers.
class MinigameInputStruggleDetector : public MinigameModule {
 public:
  MinigameInputStruggleDetector();

  TimeSpan noInputTimerDuration = std::chrono::seconds(10);
  /// How many words the child has to choose from. The timer runs longer where reading them all takes longer.
  int wordsToRead = 0;

  Event<> onNoInput;  ///< Raised again each time that the timer has run out.
  /// The child has tapped for a while, or slid for longer, without an answer.
  Event<> onTouchesInVain;
  /// The child has touched the screen for two minutes without a right answer.
  Event<> onNoProgress;

  /// The seconds after which the timer runs out, unless the wait is doubled.
  float patience() const { return SecondsOf(1); }
  bool isWaitDoubled = false;  ///< For a child who may need more time to think.

  bool isActive() const { return _isActive; }
  /// Starts or holds the timer. Unlike `Component::SetActive`, it doesn't switch the object.
  void SetActive(bool value) { _isActive = value; }
  bool isInputActive() const { return _isInputActive; }

  // Both set the timer back to 0; `ReportInput` sets `isInputActive`, and `Resetup` clears it.
  void ReportInput();
  void Resetup();
  /// Calls `Resetup` and starts the timer.
  void Restart();
  /// Reports an input and holds the timer until `Restart`, for as long as the child or the game is busy.
  void HoldForInput();

  /// The child has answered, right or wrong, which ends its input.
  void ReportAnswer();
  /// The child has answered right, or has done something else that shows that it knows how to play.
  void ReportProgress();
  /// Whether the child has answered, in the tutorial or in the game. Two minutes without progress undo it,
  /// and so does help that it hears again after `patience()` without an answer.
  bool hasAnswered() const { return _hasAnswered; }

 private:
  void OnEnableModule() override;
  void OnPhysicsStep() override;
  void OnFrame() override;
  void FollowFlow();
  void FollowPrompts();
  void FollowDisks();
  void Stop() { _isActive = false; }
  float SecondsOf(int waits) const;

  Needs<MinigameFlow> _flow{*this};
  Needs<MinigameInfo> _info{*this};
  Needs<MinigameTimerWithGracePeriod> _timer{*this, Optional};
  Needs<MinigameAffirmationAudio> _affirmationAudio{*this, Optional};
  Needs<MinigameInputDiskUI> _diskUI{*this, Optional};
  Needs<MinigameQuickHelpUI> _quickHelp{*this, Optional};
  bool _isActive = false, _isInputActive = false;
  float _inputTimer = 0;

  /// What the fingers have done since the tutorial or the game began.
  struct Touches {
    std::optional<double> first;  // of the child's turn
    double latest = -60;          // long ago
    double answersUntil = 0;      // after a slide
    float secondsPlayed = 0;      // since the last right answer
  } _touches;
  bool _hasAnswered = false;
  std::optional<double> _helpHeard;  // when, for the first time since the last answer
};

/// Offers the help screen to a child who seems stuck: after the detector's time and after twice as long by
/// turns. `Minigame::OfferHelp` adds it.
class MinigameAutoQuickHelpProcess : public MinigameModule {
 public:
  void StartHelpRoutine();

 private:
  void OnEnableModule() override;

  Needs<MinigameFlow> _flow{*this};
  Needs<MinigameInputStruggleDetector> _inputStruggleDetector{*this};
};

/// Remembers whether the learner has let go of a shot or picked something since the prompt.
class MinigameInputCommitmentTracker : public MinigameModule {
 public:
  bool userHasCommittedAnInput() const { return _userHasCommittedAnInput; }
  void CommitInput() { _userHasCommittedAnInput = true; }
  void ForgetCommittedInput() { _userHasCommittedAnInput = false; }

 private:
  bool _userHasCommittedAnInput = false;
};

}  // namespace Tandrel
