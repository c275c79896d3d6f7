#include "minigame/ui/input/DiskMechanic.h"

#include "app-frame/audio/LoadableVOXAudioEvent.h"
#include "engine/core/Time.h"

namespace Tandrel {

void DiskMechanic::OnEnableModule() {
  for (const auto& [side, disk] : _disks->orientationLookup) {
    const auto found = _lollipops->orientationLookup.find(side);
    if (!disk || found == _lollipops->orientationLookup.end() || !found->second) continue;
    const Pair pair = _pairs.emplace_back(side, disk, found->second);
    Listen(disk->onExecute, [=, this](Pointer& finger) { Grab(pair, finger); });
    Listen(disk->onUp, [=, this](Pointer& finger) { End(pair, finger, true); });
    Listen(disk->onCutOff, [=, this](Pointer& finger) { End(pair, finger, false); });
  }
}

void DiskMechanic::OnDisableModule() {
  for (const Pair& pair : std::exchange(_pairs, {})) {
    if (_aiming.erase(pair.side) && pair.lollipop) pair.lollipop->MoveOffscreen();
  }
}

void DiskMechanic::OnFrame() {
  for (const Pair& pair : std::vector(_pairs)) {
    if (!_aiming.contains(pair.side)) continue;
    const Pointer& finger = *pair.disk->pointer();
    pair.lollipop->MoveTo(finger.worldPosition());
    OnAim(*pair.lollipop, pair.side);
    Remind(HasAimed(finger) && IsOnSomething(*pair.lollipop));
  }
}

bool DiskMechanic::IsOnSomething(const LollipopUI& lollipop) const {
  return !lollipop.hits2D().empty() || !lollipop.hits().empty();
}

bool DiskMechanic::HasAimed(const Pointer& finger) const { return finger.hasSlid() || !_disks->needsSlide; }

void DiskMechanic::Remind(bool isThere) {
  if (!_audio || !_inputStruggleDetector) return;
  float& seconds = isThere ? _secondsOnSomething : _secondsOnNothing;
  seconds += Time::delta();
  if (seconds < _inputStruggleDetector->patience()) return;
  seconds = 0;
  _audio->SayIfQuiet(FindVoice(isThere ? "aiming.letgo.1" : slideReminder));
}

void DiskMechanic::Grab(const Pair& pair, Pointer& finger) {
  if (pair.disk->pointer() != finger || !_aiming.insert(pair.side).second) return;
  _secondsOnSomething = _secondsOnNothing = 0;
  pair.lollipop->MoveTo(finger.worldPosition());
  OnGrab(*pair.lollipop, pair.side);
}

void DiskMechanic::End(const Pair& pair, Pointer& finger, bool isRelease) {
  if (!_aiming.erase(pair.side)) return;
  Guard("DiskMechanic", [&] {
    if (!isRelease || !HasAimed(finger)) return OnCancel(*pair.lollipop, pair.side);
    pair.lollipop->MoveTo(finger.worldPosition());
    OnRelease(*pair.lollipop, pair.side);
  });
  pair.lollipop->MoveOffscreen();
  pair.disk->CancelAction();
}

}  // namespace Tandrel
