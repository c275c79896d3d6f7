#pragma once

#include "engine/core/Task.h"
#include "foundation/Names.h"

namespace Tandrel {

/// Asks whether this build is still supported.
struct ForceUpdateBlocker {
  static constexpr int universalBuildNumberAndroid = 17, universalBuildNumberiOS = 17;

  /// True only when the server names a higher minimum build. A request that fails, times out or can't be read
  /// never blocks the app.
  static Task<bool> CheckIfForceUpdateNeeded();
};

}  // namespace Tandrel
