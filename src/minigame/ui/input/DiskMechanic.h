#pragma once

#include <set>

#include "minigame/ui/input/MinigameInputUI.h"

namespace Tandrel {

/// Aiming with a disk: once the disk has been held, the lollipop of its side follows the finger, and when the
/// finger lets go the subclass acts at the reticle. A side without a lollipop doesn't aim.
class DiskMechanic : public MinigameModule {
 protected:
  void OnEnableModule() override;
  void OnDisableModule() override;

 private:
  /// The lollipop has just moved to the finger.
  virtual void OnGrab(LollipopUI&, InputOrientation) {}
  /// Called in each frame while the lollipop follows the finger.
  virtual void OnAim(LollipopUI&, InputOrientation) {}
  /// The finger has let go, and the lollipop still stands there.
  virtual void OnRelease(LollipopUI& lollipop, InputOrientation side) = 0;
  /// Called instead of `OnRelease` when the hold is cut off, as by a pause or the end of the round.
  virtual void OnCancel(LollipopUI&, InputOrientation) {}

  struct Pair {
    InputOrientation side;
    Ref<DiskUI> disk;
    Ref<LollipopUI> lollipop;
  };

  void OnFrame() final;
  void Grab(const Pair& pair, Pointer& finger);
  void End(const Pair& pair, Pointer& finger, bool isRelease);

  Needs<MinigameInputDiskUI> _disks{*this};
  Needs<MinigameInputLollipopUI> _lollipops{*this};
  std::vector<Pair> _pairs;
  std::set<InputOrientation> _aiming;
};

}  // namespace Tandrel
