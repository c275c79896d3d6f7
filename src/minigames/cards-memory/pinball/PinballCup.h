#pragma once

#include "engine/input/Pointer.h"
#include "minigame/framework/MinigameModule.h"
#include "minigames/cards-memory/pinball/Crab.h"

namespace Tandrel::Pinball {

enum class PinballCupType { None, Tick, Cross };

/// A held cup that has entered this object's trigger rides at this object's height.
class PinballPlayArea : public Component {
 public:
  float yAxisTarget() const { return object().position().y; }
};

/// One answer, which a finger slides under the ball. Its home is where the scene has put it, and it starts
/// disabled. A finger that comes down while it is disabled, or while another cup is away from its home, grabs
/// it as soon as it can, if it stays.
class PinballCup : public Component, public IPointerHandler {
 public:
  explicit PinballCup(PinballCupType type);

  const PinballCupType cupType;
  const Ref<Crab> crab;
  float playAreaHorizontalSize = 19;

  Event<PinballCupType> onCupGrab, onCupDrop;
  Event<PinballCupType> onBallCatch;  ///< A ball has fallen into the cup while it was held.

  bool isEnabled() const { return _isEnabled; }
  bool isHeld() const { return bool(_finger); }
  /// Also while a finger holds it there by its side.
  bool isAtHome() const { return Length(object().position() - _home) < 1.5f; }
  /// Disabling also sends the cup home, without raising `onCupDrop`.
  void SetEnabled(bool value);
  /// Releases the cup as if the finger had been lifted.
  void Drop();

 private:
  void OnCreate() override;
  void OnFrame() override;
  void OnPointerDown(Pointer& pointer) override;
  void OnPointerUp(Pointer& pointer) override;
  void OnTriggerEnter(Collider& other) override;
  void TakeHold();
  void GoHome();

  Ref<Pointer> _finger, _earlyFinger;
  Vec3 _home;
  float _playAreaCupPositionY = 0;
  bool _isEnabled = false;
};

/// The cups, which are children of this object. Only one can be held at a time.
class PinballMinigameCups : public MinigameModule {
 public:
  std::vector<Ref<PinballCup>> cups;

  Ref<PinballCup> AddCup(PinballCupType type, Vec2 home);
  void SetEnabled(bool value);
  /// The first cup of that type, or nothing.
  Ref<PinballCup> cup(PinballCupType type) const;
  /// The cup that is held, or nothing.
  Ref<PinballCup> held() const;
};

}  // namespace Tandrel::Pinball
