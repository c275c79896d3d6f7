#pragma once

#include "engine/core/Task.h"
#include "foundation/Names.h"

namespace Tandrel {

/// Asks whether this build is still supported.
struct ForceUpdateBlocker {
  static constexpr int universalBuildNumberAndroid = 17, universalBuildNumberiOS = 17;

  /// Only a clear answer blocks a build: one that fails, takes too long or can't be read never does.
  static Task<bool> CheckIfForceUpdateNeeded();
};

}  // namespace Tandrel
