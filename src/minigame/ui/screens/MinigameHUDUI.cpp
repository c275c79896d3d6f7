#include "minigame/ui/screens/MinigameHUDUI.h"

#include "app-frame/audio/AudioChannel.h"
#include "engine/core/Time.h"
#include "minigame/ui/GameBar.h"

namespace Tandrel {

MinigameHUDUI::MinigameHUDUI() {
  const GameBar bar(*this);
  _pause.button = bar.pause;
  _prompt.button = bar.prompt;
  _help.button = bar.help;
}

void MinigameHUDUI::HUDButton::Set(bool HUDButton::* flag, bool value) {
  const bool wasOffered = isOffered();
  this->*flag = value;
  if (isOffered() == wasOffered) return;
  button->GetOrAttach<CanvasGroup>()->interactable(isOffered());  // closes it without changing its look
  _changedIn = Time::frame();
  _changedAt = Time::now();
}

// A game may switch the bar off and on again within one frame, and it is on for a moment between two lines
// that follow each other. Neither shows.
void MinigameHUDUI::HUDButton::ChangeLook() {
  constexpr float secondsBetweenLines = .1f;
  if (_changedIn == Time::frame()) return;
  if (!isOffered() || Time::now() - _changedAt >= secondsBetweenLines) button->interactable(isOffered());
}

void MinigameHUDUI::OnFrame() {
  for (HUDButton* button : {&_pause, &_prompt, &_help}) button->ChangeLook();
}

void MinigameHUDUI::OnEnableModule() {
  Listen(_pause.button->onClicked, [this] { flow->gamePause->Push(); });
  Listen(_help.button->onClicked, [this] { flow->helpScreen->Push(); });
  Listen(_prompt.button->onClicked, &MinigameHUDUI::OnPromptClicked);

  Listen(flow->onBoardingAwake->onVisit, &MinigameUI::Show);
  Listen(flow->onBoardingEnd->onVisit, &MinigameUI::Hide);
  Listen(flow->gameStart->onVisit, [this] {
    Show();
    Offer(true);
  });
  Listen(flow->gameEnd->onVisit, [this] {
    Hide();
    Offer(false);
  });
  Listen(flow->onInterrupted, &MinigameHUDUI::MakeWay);
  Listen(flow->helpScreen->onVisit, [this] { Offer(false); });
  Listen(flow->helpScreen->onLeave, [this] { Offer(true); });
  FollowPrompts();
}

void MinigameHUDUI::FollowPrompts() {
  Listen(flow->roundSetup->onVisit, [this] { Offer(false); });
  Listen(flow->roundStart->onVisit, [this] { Offer(true); });
  Listen(flow->roundStart->onLeave, [this] { Offer(false); });

  const auto offerAroundPrompt = [this](bool value) {
    SetPromptButtonInteractable(value);
    if (_info->promptMode == MinigamePromptMode::Audio) SetHelpButtonInteractable(value);
  };
  Listen(flow->roundPrompt->onVisit, [=] { offerAroundPrompt(false); });
  Listen(flow->roundPrompt->onLeave, [=] { offerAroundPrompt(true); });

  Listen(AudioChannel::onVOXStartPlay(), [this] { Offer(false); });
  Listen(AudioChannel::onVOXFinishPlay(), [this] { Offer(true); });
}

// A tutorial helps by itself, and most also prompt. It keeps the pause button, so that a child who can't
// master it can leave.
void MinigameHUDUI::OnShow() {
  const bool isTutorial = _info->isOnboardingDue();
  _prompt.button->SetActive(hasPromptButton && (!isTutorial || hasPromptButtonInTutorial));
  _help.button->SetActive(!isTutorial && _quickHelp && _quickHelp->instructionVOX);
}

void MinigameHUDUI::Offer(bool value) {
  SetPromptButtonInteractable(value);
  SetHelpButtonInteractable(value);
}

void MinigameHUDUI::RepeatPrompt() {
  if (_prompt.button->isActiveAndEnabled()) _prompt.button->Click();
}

void MinigameHUDUI::OnPromptClicked() {
  if (flow->roundPrompt->isCurrent()) flow->roundPrompt->PopUntilRemovedImmediate();
  flow->roundPrompt->Push();
}

}  // namespace Tandrel
