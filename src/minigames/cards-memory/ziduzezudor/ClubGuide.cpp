#include "minigames/cards-memory/ziduzezudor/ClubGuide.h"

namespace Tandrel::ZiduZezudor {

void ClubGuide::OnEnableModule() {
  Listen(_logic->onMolePoked, &ClubGuide::OnMolePoked);
  Listen(_diskUI->onDown, &ClubGuide::Stop);
  Listen(_flow->gameEnd->onVisit, &ClubGuide::Stop);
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
}

void ClubGuide::OnFrame() {
  if (_shownLollipop) _shownLollipop->MoveTo(_hands->hand().object().position());
}

void ClubGuide::Stop() {
  if (!_shownLollipop) return;
  std::exchange(_shownLollipop, nullptr)->MoveOffscreen();
  _hands->Hide();
}

}  // namespace Tandrel::ZiduZezudor
