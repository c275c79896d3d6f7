#include "minigames/cards-memory/grumpy-moles/ClubGuide.h"

namespace Tandrel::ZiduZezudor {

void ClubGuide::OnEnableModule() {
  Listen(_logic->onMolePoked, &ClubGuide::OnMolePoked);
  Listen(_diskUI->onDown, &ClubGuide::Stop);
  for (const Ref<Node>& end : {_flow->onBoardingEnd, _flow->gameEnd}) Listen(end->onVisit, &ClubGuide::Stop);
}

void ClubGuide::OnMolePoked(ZiduZezudorMole& mole) {
  const Ref<DiskUI> disk = _diskUI->orientatedInput();
  const bool isDiskFree = disk && disk->IsInteractable() && !disk->pointer() && !_flow->isOver();
  if (_shownLollipop || !isDiskFree || !mole.isAngry() || !mole.isAlive()) return;
  ShowWayTo(mole, 1);
  _audio->SayIfQuiet(_audio->onboardingTimeoutInstruction);
}

void ClubGuide::ShowWayTo(const ZiduZezudorMole& mole, int times) {
  _shownLollipop = _lollipopUI->orientatedInput();
  _shownLollipop->AimAt(mole.object().position());
  _hands->ShowDrag(_diskUI->orientatedInput(), Mark::InWorld(_shownLollipop->object().position()), times, 2,
                   {this, &ClubGuide::Stop});
  OnFrame();  // takes the ring to the hand before it is seen at the mole
}

void ClubGuide::OnFrame() {
  if (!_shownLollipop) return;
  const HandUI& hand = _hands->hand();
  _shownLollipop->MoveTo(hand.object().position());
  _shownLollipop->opacity(hand.opacity());
}

void ClubGuide::Stop() {
  if (!_shownLollipop) return;
  std::exchange(_shownLollipop, nullptr)->MoveOffscreen();
  _hands->Hide();
}

}  // namespace Tandrel::ZiduZezudor
