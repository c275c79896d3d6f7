#include "minigame/models/MinigameInputStruggleDetector.h"

#include "engine/core/Time.h"
#include "minigame/models/MinigameInfo.h"
#include "minigame/models/MinigameTimerWithGracePeriod.h"
#include "minigame/ui/MinigameAffirmationAudio.h"
#include "minigame/ui/input/MinigameInputUI.h"

namespace Tandrel {

using Detector = MinigameInputStruggleDetector;

Detector::MinigameInputStruggleDetector() = default;

void Detector::OnEnableModule() {
  FollowFlow();
  FollowLinearFlow();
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
}

void Detector::FollowFlow() {
  for (const Ref<Node>& node : {_flow->entry, _flow->onBoardingEnd, _flow->gamePause}) {
    Listen(node->onVisit, &Detector::Stop);
  }
  Listen(_flow->gamePause->onLeave, [this] { _isActive = true; });

  const auto restartIfRead = [this] {
    if (_info->promptMode == MinigamePromptMode::Visual) Restart();
  };
  Listen(_flow->roundPrompt->onVisit, restartIfRead);
  Listen(_flow->roundPrompt->onResume, restartIfRead);
  Listen(_flow->roundPrompt->onSuspend, &Detector::Stop);

  Listen(_flow->roundSetup->onVisit, &Detector::Restart);
  Listen(_flow->roundStart->onResume, [this] {
    if (!_isInputActive) Restart();
  });
  Listen(_flow->roundStart->onSuspend, &Detector::Stop);
  Listen(_flow->roundStart->onLeave, &Detector::Stop);
}

void Detector::FollowLinearFlow() {
  const auto ifLinear = [this](void (Detector::*step)()) {
    return [=, this] {
      if (_flow->type == MinigameFlow::Type::Linear) (this->*step)();
    };
  };
  Listen(_flow->gameStart->onVisit, ifLinear(&Detector::Restart));
  Listen(_flow->gameStart->onResume, ifLinear(&Detector::Restart));
  Listen(_flow->gameStart->onSuspend, ifLinear(&Detector::Stop));
  Listen(_flow->gameStart->onLeave, ifLinear(&Detector::Stop));
}

void Detector::FollowDisks() {
  Listen(_diskUI->onDown, &Detector::HoldForInput);
  Listen(_diskUI->onUp, &Detector::Restart);
  Listen(_diskUI->onCutOff, &Detector::Resetup);  // whatever has cut the hold off says when to count again
}

void Detector::OnPhysicsStep() {
  if (!_isActive) return;
  if (_inputTimer > noInputTimerDuration.totalSeconds()) {
    onNoInput();
    Resetup();
  } else {
    _inputTimer += Time::fixedDelta;
  }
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
    const Ref<Node> now = _flow->current();  // the last praise sets the count going again, after the game
    if (now == _flow->gameStart || now == _flow->roundStart || now == _flow->roundPrompt) StartHelpRoutine();
  });
}

void MinigameAutoQuickHelpProcess::StartHelpRoutine() { _flow->helpScreen->Push(); }

}  // namespace Tandrel
