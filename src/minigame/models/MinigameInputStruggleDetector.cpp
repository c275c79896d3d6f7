#include "minigame/models/MinigameInputStruggleDetector.h"

#include <algorithm>
#include <array>

#include "engine/core/Time.h"
#include "engine/input/Pointers.h"
#include "minigame/models/MinigameInfo.h"
#include "minigame/models/MinigameTimerWithGracePeriod.h"
#include "minigame/ui/MinigameAffirmationAudio.h"
#include "minigame/ui/input/MinigameInputUI.h"
#include "minigame/ui/screens/MinigameQuickHelpUI.h"

namespace Tandrel {

using Detector = MinigameInputStruggleDetector;

static constexpr float secondsToReadAWord = 7;  // for a slow beginner, with a look around

Detector::MinigameInputStruggleDetector() = default;

void Detector::OnEnableModule() {
  FollowFlow();
  FollowPrompts();
  if (_diskUI) FollowDisks();
  if (_timer) {
    Listen(_timer->onTimeout, [this] {
      Resetup();
      Stop();
    });
  }
  if (_affirmationAudio) {
    Listen(_affirmationAudio->onAffirmationPlayStart, &Detector::Stop);
    Listen(_affirmationAudio->onAffirmationPlayFinish, &Detector::Restart);
  }
  if (_quickHelp) {
    Listen(_quickHelp->onInstructionsPlayed, [this] {
      if (!_helpHeard) _helpHeard = Time::now();
      const bool hadTimeToAnswer = Time::now() - *_helpHeard > patience();
      if (hadTimeToAnswer) _hasAnswered = false;  // words alone don't help this child
    });
  }
}

// The pause and the help screen leave the detector on or off as it was, since its timer stands still with
// game time. Only after the help does the child think anew. A press on either screen is no try at the game.
void Detector::FollowFlow() {
  Listen(_flow->entry->onVisit, &Detector::Stop);
  Listen(_flow->onBoardingEnd->onVisit, [this] {
    Stop();
    _touches = {};
  });
  Listen(_flow->helpScreen->onLeave, [this] {
    if (!_isInputActive) Resetup();
  });
  Listen(_flow->onInterrupted, [this](bool) { _touches.first.reset(); });

  const auto isLinear = [this] { return _flow->type == MinigameFlow::Type::Linear; };
  Listen(_flow->gameStart->onVisit, [=, this] {
    if (isLinear()) Restart();
  });
  Listen(_flow->gameStart->onLeave, [=, this] {
    if (isLinear()) Stop();
  });
  Listen(_flow->roundSetup->onVisit, &Detector::Restart);
  Listen(_flow->roundStart->onLeave, &Detector::Stop);
}

void Detector::FollowPrompts() {
  const auto isPlaying = [this] { return _flow->roundStart->isOnStack() || _flow->gameStart->isOnStack(); };
  Listen(_flow->roundPrompt->onVisit, [=, this] {
    if (_info->promptMode == MinigamePromptMode::Visual) return Restart();
    if (isPlaying()) Stop();
  });
  Listen(_flow->roundPrompt->onLeave, [=, this] {
    _touches.first.reset();
    if (isPlaying() && (!_isInputActive || _flow->type == MinigameFlow::Type::Linear)) Restart();
  });
}

// A finger that has slid is playing. One that only lies on a disk may be the thumb that holds the tablet, so
// it keeps no help away; there is time first for a game that tells it to slide.
void Detector::FollowDisks() {
  Listen(_diskUI->onDown, [this] {
    ReportInput();
    _inputTimer = -float(noInputTimerDuration.totalSeconds());
    _isActive = true;
  });
  Listen(_diskUI->onMoved, [this](Pointer& finger) {
    if (finger.hasSlid()) HoldForInput();
  });
  Listen(_diskUI->onUp, &Detector::Restart);
  Listen(_diskUI->onCutOff, [this] {
    if (_flow->isInterrupted() || _diskUI->canvasGroup()->interactable()) return Restart();
    Resetup();  // the game has cut the hold off, and restarts the timer itself
  });
}

// Help that opened under a tap would take the answer away. A child who never stops tapping gets it a second
// later.
void Detector::OnPhysicsStep() {
  constexpr float longestTap = 1;
  if (!_isActive) return;
  const Ref<Pointer> tap = Pointers::Current().Playing(Time::unscaledNow() - longestTap);
  if (_inputTimer > SecondsOf(isWaitDoubled ? 2 : 1) + (tap ? longestTap : 0)) {
    onNoInput();
    Resetup();
  } else {
    _inputTimer += Time::fixedDelta;
  }
}

// A child who keeps touching is never idle, and may not know yet what can be dragged, or how far. One who has
// touched and then thinks is left in peace, and one who has answered before may look around for longer.
void Detector::OnFrame() {
  constexpr float secondsPerTouch = 20, secondsOfTaps = 10, secondsOfSlides = 25, mostSeconds = 120,
                  secondsToAnswer = 15, secondsToThink = 4;
  const Pointer& finger = Pointers::Current().latest();
  const double now = Time::now();
  if (finger.wentDown() || finger.isSliding()) _touches.latest = now;
  const bool isPlaying = std::ranges::any_of(
      std::array{_flow->onBoardingStart, _flow->gameStart, _flow->roundStart}, &Node::isOnStack);
  if (isPlaying && now - _touches.latest < secondsPerTouch) _touches.secondsPlayed += Time::delta();

  const Ref<Pointer> playing = Pointers::Current().Playing();  // the other hand may tap meanwhile
  const bool isSliding = playing && playing->hasSlid();
  if (isSliding) _touches.answersUntil = now + secondsToAnswer;
  const bool mayAnswer = now < _touches.answersUntil;
  const bool isBusy = isSliding || !_isActive;
  // What a slide has sent off may arrive yet, but a child who slides on and on isn't kept for ever either.
  if (_touches.secondsPlayed > (isBusy ? 2 : mayAnswer ? 1.5f : 1) * mostSeconds) {
    ReportProgress();
    _hasAnswered = false;  // it may not know how to play after all
    return onNoProgress();
  }
  if (!_isActive) return _touches.first.reset();
  if (finger.wentDown() && !_touches.first) _touches.first = now;
  const float secondsToLook = mayAnswer || _hasAnswered ? secondsOfSlides : secondsOfTaps;
  if (!_touches.first || finger.isDown() || now - *_touches.first < secondsToLook) return;
  if (now - _touches.latest > secondsToThink) return;
  _touches.first.reset();
  onTouchesInVain();
}

void Detector::ReportAnswer() {
  _hasAnswered = true;
  _helpHeard.reset();
  _isInputActive = false;
}

void Detector::ReportProgress() {
  _touches.first.reset();
  _touches.secondsPlayed = 0;
}

float Detector::SecondsOf(int waits) const {
  return std::max(float(waits * noInputTimerDuration.totalSeconds()), secondsToReadAWord * wordsToRead);
}

void Detector::ReportInput() {
  _isInputActive = true;
  _inputTimer = 0;
}

void Detector::Resetup() {
  _isInputActive = false;
  _inputTimer = 0;
}

void Detector::Restart() {
  Resetup();
  _isActive = true;
}

void Detector::HoldForInput() {
  ReportInput();
  Stop();
}

void MinigameAutoQuickHelpProcess::OnEnableModule() {
  Listen(_inputStruggleDetector->onNoInput, [this] {
    if (_flow->onBoardingStart->isOnStack()) return;  // a tutorial helps in its own way
    // The last affirmation restarts the timer after the game, when no help must come.
    const Ref<Node> now = _flow->current();
    if (now == _flow->gameStart || now == _flow->roundStart || now == _flow->roundPrompt) StartHelpRoutine();
  });
}

// After the help the question is given again, and the child thinks anew. One who needs longer than the first
// wait would never get to answer, and one who waits to be told would sit in silence after each question if
// all waits were long.
void MinigameAutoQuickHelpProcess::StartHelpRoutine() {
  _inputStruggleDetector->isWaitDoubled = !_inputStruggleDetector->isWaitDoubled;
  _flow->helpScreen->Push();
}

}  // namespace Tandrel
