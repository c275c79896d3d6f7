#pragma once

#include "engine/core/Task.h"
#include "foundation/Names.h"

namespace Tandrel::Library {

/// The owl's greeting, which is longer on a learner's first visit.
struct LibraryWelcomeAudio {
  /// It never fails; a greeting that can't be had isn't said.
  static Task<> LoadAsync();
  static void PlayWelcomeAudio();
  static void StopWelcomeAudio();
};

}  // namespace Tandrel::Library
