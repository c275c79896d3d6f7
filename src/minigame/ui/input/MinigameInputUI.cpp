#include "minigame/ui/input/MinigameInputUI.h"

#include "engine/ui/Image.h"
#include "minigame/ui/screens/MinigameRoundEndUI.h"

namespace Tandrel {

MinigameInputUI::MinigameInputUI(int order) : MinigameUI(Layer::Screen, order) {}

void MinigameInputUI::OnEnableModule() {
  const auto open = [this] { Come(true); };
  const auto close = [this] { canvasGroup()->interactable(false); };
  for (const Ref<Node>& node : {_flow->onBoardingStart, _flow->gameStart, _flow->roundStart}) {
    Listen(node->onVisit, open);
  }
  Listen(_flow->onBoardingEnd->onVisit, &MinigameInputUI::Hide);
  Listen(_flow->gameEnd->onVisit, &MinigameInputUI::Hide);
  Listen(_flow->roundEnd->onVisit, [this] {
    // the round-end button would cover a disk
    if (minigameBehaviour().GetModel<MinigameRoundEndUI>()) Hide();
  });
  Listen(_flow->roundSetup->onVisit, close);
  Listen(_flow->roundStart->onLeave, close);
  Listen(_flow->roundPrompt->onVisit, [this] {
    if (_info->promptMode == MinigamePromptMode::Custom) return;
    canvasGroup()->interactable(_info->promptMode == MinigamePromptMode::Visual);
  });
  Listen(_flow->roundPrompt->onLeave, [this] {
    if (_info->promptMode == MinigamePromptMode::Audio) canvasGroup()->interactable(true);
  });
  Listen(_flow->onInterrupted, &MinigameInputUI::OnInterrupted);
}

void MinigameInputUI::Come(bool isOpen) {
  if (!isShown()) Show();
  canvasGroup()->interactable(isOpen);
}

void MinigameInputUI::OnInterrupted(bool isInterrupted) {
  if (isInterrupted) {
    _wasShown = isShown();
    _wasOpen = canvasGroup()->interactable();
    Hide();
  } else if (_wasShown) {
    const bool hasOpenedMeanwhile = canvasGroup()->interactable();
    Come((_wasOpen || hasOpenedMeanwhile) && !shouldInputStayDisabled);
  }
}

template <class Input>
void MinigameAmbidextrousInputUI<Input>::SetOrientation(InputOrientation value, bool disableOtherInput) {
  if (value == _orientation && _orientatedInput && !disableOtherInput) return;
  _orientation = value;
  if (!orientationLookup.contains(value)) return Log::Error("Input for the orientation not set!");
  _orientatedInput = orientationLookup[value];
  for (const auto& [side, input] : orientationLookup) input->SetActive(side == value || !disableOtherInput);
  onSetOrientation(value);
}

template <class Input>
void MinigameAmbidextrousInputUI<Input>::SetAmbidextrousMode() {
  if (std::exchange(_isAmbidextrous, true)) return;
  const Input& reference = *orientationLookup.at(InputOrientation::Left);
  for (const auto& [side, input] : orientationLookup) CopyAppearance(reference, input);
}

template <class Input>
void MinigameAmbidextrousInputUI<Input>::Revert() {
  for (const auto& [side, input] : orientationLookup) input->SetActive(true);
  onRevert();
  onRevert.Clear();
  _orientatedInput = nullptr;
  _isAmbidextrous = false;
}

template class MinigameAmbidextrousInputUI<DiskUI>;
template class MinigameAmbidextrousInputUI<LollipopUI>;

MinigameInputDiskUI::MinigameInputDiskUI(const std::string& picture, const ButtonStyle& style)
    : MinigameAmbidextrousInputUI(1) {
  const float half = style.height / 2;
  orientationLookup = {
      {InputOrientation::Left, Named("Left disk").At(BottomLeft, {half, half}).Add<DiskUI>(picture, style)},
      {InputOrientation::Right,
       Named("Right disk").At(BottomRight, {-half, half}).Add<DiskUI>(picture, style)}};
  for (const auto& [side, disk] : orientationLookup) {
    disk->rect().pivot = {.5f, .5f};
    disk->isMirrored(side == InputOrientation::Left);
    disk->onDown += {this, [this, side](Pointer& finger) { OnDiskDown(side, finger); }};
    disk->onMoved += {this, [this](Pointer& finger) { onMoved(finger); }};
    disk->onExecute += {this, [this](Pointer& finger) { onExecute(finger); }};
    disk->onUp += {this, [this, side](Pointer& finger) { OnDiskUp(side, finger); }};
    disk->onCutOff += {this, [this](Pointer& finger) { onCutOff(finger); }};
  }
}

std::vector<Ref<DiskUI>> MinigameInputDiskUI::disks() const {
  std::vector<Ref<DiskUI>> present;
  for (const auto& [side, disk] : orientationLookup) {
    if (disk->object().activeSelf()) present.push_back(disk);
  }
  return present;
}

// The finger that came last is taken last, since a single player who has one on each disk means that one.
void MinigameInputDiskUI::TakeRestingFingers() {
  std::vector<Ref<DiskUI>> taken = disks();
  std::ranges::sort(taken, {}, &DiskUI::restingSince);
  for (const Ref<DiskUI>& disk : taken) disk->TakeRestingFinger();
}

void MinigameInputDiskUI::CopyAppearance(const DiskUI& reference, const Ref<DiskUI>& disk) {
  onRevert += {disk, [disk, own = disk->sprite()] { disk->sprite(own); }};
  disk->sprite(reference.sprite());
}

void MinigameInputDiskUI::OnDiskDown(InputOrientation side, Pointer& finger) {
  if (mayChooseHand()) {
    for (const auto& [other, disk] : orientationLookup) {
      if (other != side) disk->CutOff();
    }
    SetOrientation(side);
  }
  onDown(finger);
}

void MinigameInputDiskUI::OnDiskUp(InputOrientation side, Pointer& finger) {
  if (mayChooseHand() && !finger.isResting()) SetOrientation(side, true);
  onUp(finger);
}

MinigameInputLollipopUI::MinigameInputLollipopUI(float ring, float lean) : MinigameAmbidextrousInputUI(2) {
  for (const InputOrientation side : {InputOrientation::Left, InputOrientation::Right}) {
    const Ref<LollipopUI> lollipop = orientationLookup[side] = At(Centre).Add<LollipopUI>(ring);
    lollipop->reticleAngle(side == InputOrientation::Left ? -lean : lean);
    lollipop->MoveOffscreen();
    for (const Ref<Image>& part : lollipop->GetAllBelow<Image>()) part->takesTouch = false;
  }
}

void MinigameInputLollipopUI::CopyAppearance(const LollipopUI& reference, const Ref<LollipopUI>& lollipop) {
  onRevert += {lollipop, [lollipop, stick = lollipop->sprite(), ring = lollipop->reticleSprite(),
                          normalRing = lollipop->reticleNormalSprite] {
                 lollipop->sprite(stick);
                 lollipop->reticleSprite(ring);
                 lollipop->reticleNormalSprite = normalRing;
               }};
  lollipop->sprite(reference.sprite());
  lollipop->reticleSprite(reference.reticleSprite());
  lollipop->reticleNormalSprite = reference.reticleNormalSprite;
}

void MinigameAmbidextrousInputController::OnEnableModule() {
  Listen(_flow->onBoardingStart->onVisit, &MinigameAmbidextrousInputController::SetAmbidextrousMode);
  Listen(_flow->onBoardingEnd->onLeave, &MinigameAmbidextrousInputController::Revert);
  Listen(_flow->gameStart->onVisit, &MinigameAmbidextrousInputController::OnGameStart);
  Listen(_disks->onSetOrientation, &MinigameAmbidextrousInputController::OnHandChosen);
}

void MinigameAmbidextrousInputController::SetAmbidextrousMode() {
  _disks->SetAmbidextrousMode();
  if (!_info->hasHandedness || !_handedness) return;
  _disks->SetOrientation(_handedness->isRightHanded() ? InputOrientation::Right : InputOrientation::Left,
                         true);
}

void MinigameAmbidextrousInputController::Revert() {
  _disks->Revert();
  if (_lollipops) _lollipops->Revert();
}

void MinigameAmbidextrousInputController::OnGameStart() {
  Revert();
  if (!_players || _players->playerCount() <= 1) SetAmbidextrousMode();
}

void MinigameAmbidextrousInputController::OnHandChosen(InputOrientation side) {
  if (!_lollipops) return;
  _lollipops->SetAmbidextrousMode();
  _lollipops->SetOrientation(side, true);
}

}  // namespace Tandrel
