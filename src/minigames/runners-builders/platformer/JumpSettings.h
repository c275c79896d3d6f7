#pragma once

#include "engine/core/Asset.h"
#include "foundation/Names.h"

namespace Tandrel::Platformer {

/// How a kind of character jumps. Times are in seconds.
class JumpSettings : public Asset {
 public:
  float minHeight = 1, maxHeight = 4.1f;
  float apexTime = .5f;         ///< To the top of a full jump.
  float forwardDistance = .5f;  ///< Extra forward speed while a jump lasts.

  // The jump factor scales a jump's height. Each landing lowers it, until the character has had a rest.
  float factorMin = .2f, factorMax = 1;
  float factorDecreasePerJump = .1f;
  float factorCooldownTimeAddedPerJump = 1.25f, factorCooldownTimeMax = 3;

  float jumpChargeTime = .5f;  ///< To a full charge.
};

}  // namespace Tandrel::Platformer
