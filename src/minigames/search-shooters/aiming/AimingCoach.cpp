#include "minigames/search-shooters/aiming/AimingCoach.h"

#include "app-frame/audio/LoadableVOXAudioEvent.h"
#include "engine/core/Time.h"
#include "foundation/tools/Lerp.h"
#include "minigame/ui/screens/MinigameQuickHelpUI.h"

namespace Tandrel::Aiming {

namespace {

/// Tells of a finger on anything below its object.
struct TouchWatch : Component, IPointerHandler {
  Event<> onTouched;

  void OnPointerDown(Pointer&) override { onTouched(); }
};

}  // namespace

void AimingCoach::OnEnableModule() {
  Listen(_targets->GetOrAttach<TouchWatch>()->onTouched, [this] {
    if (_diskUI->canvasGroup()->interactable()) OnFumble();
  });
  Listen(_diskUI->onDown, &AimingCoach::Stop);
  Listen(_flow->onBoardingEnd->onVisit, &AimingCoach::Stop);
  Listen(_logic->onFumble, &AimingCoach::OnFumble);
  if (const auto quickHelp = minigameBehaviour().GetModel<MinigameQuickHelpUI>()) {
    Listen(quickHelp->onInstructionsPlayed, [this] { PointAtDisks(6); });
  }
  for (Event<>* answer : {&_logic->onCorrectTarget, &_logic->onErrorTarget, &_logic->onCloseMissTarget}) {
    Listen(*answer, [this] { _fumbles = 0; });
  }
}

void AimingCoach::OnFumble() {
  if (_reminder && _reminder->isRunning()) return;
  if (++_fumbles == 1) return PointAtDisks(2);
  _reminder = StartRoutine(Remind());
}

// The slide ends in the middle of the screen, so that it gives no answer away. A prompt's board would cover
// it there.
Routine AimingCoach::Remind() {
  if (_info->promptMode == MinigamePromptMode::Visual) _flow->roundPrompt->PopUntilRemoved();
  _audio->SayIfQuiet(FindVoice("aiming.slide.1"));
  for (int times = 2; times > 0; --times) co_await ShowHowToAim(Mark::OnCanvas({0, 60}));
}

Routine AimingCoach::Demonstrate(Mark target) {
  _spotlightUI->Show();
  size_t spotlight = 0;
  for (const Ref<DiskUI>& disk : _diskUI->disks()) _spotlightUI->Point(spotlight++, disk);
  _spotlightUI->StartFollow(spotlight, target);
  PointAtDisks(1);
  co_await Seconds(1);
  for (int times = 2; times > 0; --times) co_await ShowHowToAim(target);
  Stop();
}

Routine AimingCoach::ShowHowToAim(Mark target, float seconds) {
  const InputOrientation side = _diskUI->orientatedInput() ? _diskUI->orientation() : InputOrientation::Right;
  const Vec2 disk = *Mark(_diskUI->orientationLookup[side]).place();
  const Ref<LollipopUI> lollipop = _shownLollipop = _lollipopUI->orientationLookup[side];
  const float lean = lollipop->reticleAngle() * pi / 180;
  const Vec2 stick = Vec2{-std::sin(lean), std::cos(lean)} * lollipop->reticleDistance();

  _handUI->PointAt(std::vector<Mark>());
  for (float share = 0; share < 1 && target.place(); share += Time::delta() / seconds) {
    const float slid = Eased(EaseType::EaseInOutSine, InverseLerp(.15f, .7f, share));
    const Vec2 finger = Blend(disk, *target.place() - stick, slid);
    _handUI->hand().Point(Mark::OnCanvas(finger));
    _handUI->hand().opacity(HandUI::OpacityInDrag(share));
    lollipop->object().anchoredPosition(finger);
    lollipop->opacity(HandUI::OpacityInDrag(share));
    co_await NextFrame();
  }
  _handUI->StopAll();
  lollipop->MoveOffscreen();
  _shownLollipop = {};
}

void AimingCoach::PointTarget() {
  const MinigameTargets::Targets right = _targets->targets();
  if (right.empty()) return;
  _lifecycle->MarkAnswerShown();
  _handUI->PointAt(std::vector<Mark>());
  _handUI->hand().StartFollow(_handUI->WithOffset(right.front()), 3);
}

void AimingCoach::Stop() {
  StopRoutine(_reminder);
  if (_spotlightUI->isShown()) _spotlightUI->Hide();
  _handUI->StopAll();
  if (const Ref<LollipopUI> lollipop = std::exchange(_shownLollipop, {})) lollipop->MoveOffscreen();
}

Ref<MinigameInputLollipopUI> AddControls(Builder& game, const std::string& diskPicture, float ring) {
  game.Add<MinigameInputDiskUI>(diskPicture);
  const auto lollipops = game.Add<MinigameInputLollipopUI>(ring);
  game.Add<MinigameAmbidextrousInputController>();
  game.Add<MinigameHandUI>()->handOffset = {30, -50};
  game.Add<MinigameSpotlightUI>();
  game.Add<AimingCoach>();
  return lollipops;
}

}  // namespace Tandrel::Aiming
