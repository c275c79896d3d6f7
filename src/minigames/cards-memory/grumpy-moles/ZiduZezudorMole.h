#pragma once

#include "engine/input/Pointer.h"
#include "foundation/variables/GenericReference.h"
#include "minigame/models/MinigameLives.h"

namespace Engine {
class SkeletonAnimation;
}

namespace Tandrel::ZiduZezudor {

/// A mole that pops out of a burrow, stays for a while and sinks back. It can be struck from when it is fully
/// up until it has gone. Angry moles are the right targets.
class ZiduZezudorMole : public Component, public IPointerHandler {
 public:
  ZiduZezudorMole();

  FloatReference popInPopOutDurationSeconds = 1, idleDurationSeconds = 1;
  bool shouldStayUp = false;  ///< The mole stays up until it is struck or `PopIn` is called.

  Event<ZiduZezudorMole&> onPopOut, onPopIn;  ///< Raised when the move begins.
  Event<ZiduZezudorMole&> onDespawn, onHit;
  Event<ZiduZezudorMole&> onPoked;  ///< A finger has touched the mole, which doesn't count as a strike.

  bool isAngry() const;
  bool isAlive() const { return _life->isAlive(); }

  void PopOut();
  void PopIn();
  void Hit();
  /// Makes the mole look happy, without changing whether it is a right target.
  void CheerUp();

 private:
  void OnPointerDown(Pointer&) override;
  void Idle();
  void Squash();
  /// Starts a move and cancels the running one, whose `onComplete` is then never called.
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
