#include "minigame/models/MinigameInputStruggleDetector.h"

#include "engine/core/Time.h"
#include "minigame/models/MinigameInfo.h"
#include "minigame/models/MinigameTimerWithGracePeriod.h"
#include "minigame/ui/MinigameAffirmationAudio.h"

namespace Tandrel {

using Detector = MinigameInputStruggleDetector;

Detector::MinigameInputStruggleDetector() = default;

void Detector::OnEnableModule() {
  FollowFlow();
  if (_timer) {
    Listen(_timer->onTimeout, [this] {
      Resetup();
      Stop();
    });
  }
  if (_affirmationAudio) {
    Listen(_affirmationAudio->OnAffirmationPlayStart, &Detector::Stop);
    Listen(_affirmationAudio->OnAffirmationPlayFinish, &Detector::Restart);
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

  const auto restartIfLinear = [this] {
    if (_flow->type == MinigameFlow::Type::Linear) Restart();
  };
  Listen(_flow->gameStart->onVisit, restartIfLinear);
  Listen(_flow->gameStart->onResume, restartIfLinear);
  Listen(_flow->gameStart->onSuspend, &Detector::Stop);
  Listen(_flow->gameStart->onLeave, &Detector::Stop);
  FollowRounds();
}

void Detector::FollowRounds() {
  Listen(_flow->roundSetup->onVisit, &Detector::Restart);
  Listen(_flow->roundStart->onResume, [this] {
    if (!_isInputActive) Restart();
  });
  Listen(_flow->roundStart->onSuspend, &Detector::Stop);
  Listen(_flow->roundStart->onLeave, &Detector::Stop);
}

void Detector::OnPhysicsStep() {
  if (!_isActive) return;
  if (_inputTimer > noInputTimerDuration.totalSeconds()) {
    OnNoInput();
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

void MinigameAutoQuickHelpProcess::OnEnableModule() {
  Listen(_inputStruggleDetector->OnNoInput, [this] {
    const Ref<Node> now = _flow->current();  // the last praise sets the count going again, after the game
    if (now == _flow->gameStart || now == _flow->roundStart || now == _flow->roundPrompt) StartHelpRoutine();
  });
}

void MinigameAutoQuickHelpProcess::StartHelpRoutine() { _flow->helpScreen->Push(); }

}  // namespace Tandrel
