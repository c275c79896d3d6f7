#pragma once

#include "engine/input/Pointer.h"
#include "minigame/framework/MinigameModule.h"
#include "minigames/cards-memory/pinball/Crab.h"

namespace Tandrel::Pinball {

enum class PinballCupType { None, Tick, Cross };

/// Has the cups that are in its object's trigger ride at its object's height while they are held.
class PinballPlayArea : public Component {
 public:
  float yAxisTarget() const { return object().position().y; }
};

/// An answer that a finger slides under the pearl. It rests where the scene has put it, and starts disabled.
/// A finger that comes too early and stays takes hold as soon as it is enabled.
class PinballCup : public Component, public IPointerHandler {
 public:
  explicit PinballCup(PinballCupType type);

  const PinballCupType cupType;
  const Ref<Crab> crab;
  float playAreaHorizontalSize = 19;

  Event<PinballCupType> onCupGrab, onCupDrop;
  Event<PinballCupType> onBallCatch;  ///< A pearl has fallen in while it was held.

  bool isEnabled() const { return _isEnabled; }
  bool isHeld() const { return bool(_finger); }
  bool isAtHome() const { return Length(object().position() - _home) < 1; }
  /// Disabling sends it home without a word.
  void SetEnabled(bool value);
  /// As if the finger had been lifted.
  void Drop();

 private:
  void OnCreate() override;
  void OnFrame() override;
  void OnPointerDown(Pointer& pointer) override;
  void OnPointerUp(Pointer& pointer) override;
  void OnTriggerEnter(Collider& other) override;
  void GoHome();

  Ref<Pointer> _finger, _earlyFinger;
  Vec3 _home;
  float _playAreaCupPositionY = 0;
  bool _isEnabled = false;
};

/// The cups, which stand below its object. One is held at a time.
class PinballMinigameCups : public MinigameModule {
 public:
  std::vector<Ref<PinballCup>> cups;

  Ref<PinballCup> AddCup(PinballCupType type, Vec2 home);
  void SetEnabled(bool value);
  /// The first of that type.
  Ref<PinballCup> cup(PinballCupType type) const;
  /// Nothing while none is.
  Ref<PinballCup> held() const;
};

}  // namespace Tandrel::Pinball
