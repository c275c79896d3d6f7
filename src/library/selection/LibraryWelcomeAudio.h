#pragma once

#include "engine/core/Task.h"
#include "foundation/Names.h"

namespace Tandrel::Library {

/// The owl's greeting, which is longer on a learner's first visit.
struct LibraryWelcomeAudio {
  /// Never fails: a greeting that can't be fetched is left unsaid.
  static Task<> LoadAsync();
  static void PlayWelcomeAudio();
  static void StopWelcomeAudio();
};

}  // namespace Tandrel::Library
