#pragma once

#include <set>

#include "minigame/models/MinigameInputStruggleDetector.h"
#include "minigame/ui/MinigameAudio.h"
#include "minigame/ui/input/MinigameInputUI.h"

namespace Tandrel {

/// Aiming with a disk: once the disk has been held, the lollipop of its side follows the finger, and when the
/// finger lets go the subclass acts at the reticle. A side without a lollipop doesn't aim. A child who
/// doesn't let go is told what to do, after the time that an idle child has until help comes.
class DiskMechanic : public MinigameModule {
 public:
  std::string slideReminder = "aiming.slide.1";  ///< The line for a child who hasn't reached anything.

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
  /// Called instead of `OnRelease` when the hold is cut off, as by a pause or the end of the round, or ends
  /// without the slide that the disks need.
  virtual void OnCancel(LollipopUI&, InputOrientation) {}
  /// Whether the finger would reach something if it let go now.
  virtual bool IsOnSomething(const LollipopUI& lollipop) const;

  struct Pair {
    InputOrientation side;
    Ref<DiskUI> disk;
    Ref<LollipopUI> lollipop;
  };

  void OnFrame() final;
  void Grab(const Pair& pair, Pointer& finger);
  void End(const Pair& pair, Pointer& finger, bool isRelease);
  bool HasAimed(const Pointer& finger) const;
  void Remind(bool isThere);

  Needs<MinigameInputDiskUI> _disks{*this};
  Needs<MinigameInputLollipopUI> _lollipops{*this};
  Needs<MinigameAudio> _audio{*this, Optional};
  Needs<MinigameInputStruggleDetector> _inputStruggleDetector{*this, Optional};
  std::vector<Pair> _pairs;
  std::set<InputOrientation> _aiming;
  float _secondsOnSomething = 0, _secondsOnNothing = 0;  // since the last grab or reminder
};

}  // namespace Tandrel
