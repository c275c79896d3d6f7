#include "minigames/cards-memory/egg-bounce/RiziTwoPlayers.h"

#include "engine/core/Time.h"
#include "engine/drawing/View.h"
#include "engine/input/Keyboard.h"
#include "engine/input/Pointers.h"

namespace Tandrel::Rizi {

constexpr int64_t finger = INT64_MIN;  // a pointer id that no real finger has
constexpr float speed = 9, slack = .5f, highestFinger = 3.8f;

void PartnerCall::OnPhysicsStep() {
  constexpr float patience = 8;
  const bool isPartnerMissing = _logic->isWaitingForPress() && _logic->freeDisks().size() == 1;
  _secondsWaited = isPartnerMissing ? _secondsWaited + Time::fixedDelta : 0;
  if (_secondsWaited < patience) return;
  _secondsWaited = 0;
  _audio->SayIfQuiet(_audio->prompt);
}

void ArrowKeyPlayer::OnFrame() {
  const DiskUI& disk = *_diskUI->orientationLookup.at(InputOrientation::Left);
  if (!disk.pointer()) LetGo();  // the hold has been cut off
  const int way = Keyboard::Current().isHeld(Key::Up) - Keyboard::Current().isHeld(Key::Down);
  if (way == 0 || !_diskUI->isShown() || !disk.IsInteractable()) return;

  const Vec3 middle = disk.object().position();
  if (!_y) Pointers::Current().Press(finger, View::Current().ToScreen(middle));
  _y = std::clamp(_y.value_or(middle.y) + way * speed * Time::delta(), middle.y - slack, highestFinger);
  Pointers::Current().Move(finger, View::Current().ToScreen({middle.x, *_y}));
}

void ArrowKeyPlayer::LetGo() {
  if (std::exchange(_y, {})) Pointers::Current().Release(finger, {});
}

}  // namespace Tandrel::Rizi
