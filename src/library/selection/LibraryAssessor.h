#pragma once

#include <optional>

#include "engine/data/DateTime.h"
#include "foundation/Names.h"

namespace Tandrel::Library {

/// How the library's time is rationed.
struct LibraryRemoteConfigurables {
  TimeSpan cooldownDuration, readingTimeMainDuration, readingTimeGraceDuration;
  TimeSpan readingTimeExpirationDuration;  ///< How long left-over time can still be used.

  /// Fails unless the JSON has all nine numbers; `ownTimes` in the source file shows them.
  static LibraryRemoteConfigurables Parse(const std::string& text);
  /// What the remote configuration says under "library_config"; the app's own times when that can't be read.
  static LibraryRemoteConfigurables Current();
};

/// Decides at the start of a visit whether it is the learner's first, and whether the library is on cooldown.
class LibraryAssessor : public Asset {
 public:
  std::optional<DateTime> availability;  ///< When the library opens next; nothing until it is assessed.

  void OnInitialize() { _configuration = LibraryRemoteConfigurables::Current(); }
  void OnBookSelectionEnter();
  bool isOnCooldown() const { return availability && *availability > DateTime::Now(); }
  void ForceExpireCooldown();

 private:
  DateTime GetNextBookActivity();

  LibraryRemoteConfigurables _configuration;
};

inline const AssetOf<LibraryAssessor> libraryAssessor("Library Assessor");

}  // namespace Tandrel::Library
