#pragma once

#include "engine/input/Pointer.h"
#include "foundation/variables/GenericReference.h"
#include "minigame/models/MinigameLives.h"

namespace Engine {
class SkeletonAnimation;
}

namespace Tandrel::ZiduZezudor {

/// Pops out of a burrow, stays for a while and sinks back. It can be struck from the moment that it is up
/// until it has gone. The angry ones are the right targets.
class ZiduZezudorMole : public Component, public IPointerHandler {
 public:
  ZiduZezudorMole();

  FloatReference popInPopOutDurationSeconds = 1, idleDurationSeconds = 1;
  bool shouldStayUp = false;  ///< Until it is struck or sent down.

  Event<ZiduZezudorMole&> onPopOut, onPopIn;  ///< As the move begins.
  Event<ZiduZezudorMole&> onDespawn, onHit;
  Event<ZiduZezudorMole&> onPoked;  ///< By a finger, which is no strike.

  bool isAngry() const;
  bool isAlive() const { return _life->isAlive(); }

  void PopOut();
  void PopIn();
  void Hit();
  /// Has it wave with a daisy on its head, whatever its mood was.
  void CheerUp();

 private:
  void OnPointerDown(Pointer&) override;
  void Idle();
  void Squash();
  /// Takes the place of the move before, whose end never comes.
  void Move(Tween move);
  void Raise(float share);

  const Ref<SkeletonAnimation> _figure;
  const Ref<Collider> _boxCollider;
  const Ref<Tandrel::Life> _life;
  TweenId _move = 0;
  float _raised = 0;
  bool _isSinking = false;
};

}  // namespace Tandrel::ZiduZezudor
