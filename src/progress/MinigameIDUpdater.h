#pragma once

#include "foundation/variables/GenericReference.h"

namespace TandrelBackend {

namespace LessonProgress {
class Session;
}

/// Moves stored progress over to the new ids of games that have been renamed.
class MinigameIDUpdater : public Asset {
 public:
  IntReference sessionUpdateVersion = 2;  ///< The first session version that has the new ids.
  /// `{"minigame_id_update_directory": {"old id": "new id"}}`; without it, sessions stay as they are.
  std::string renamingTable;

  bool ShouldUpdateSessionData(int sessionVersion) const { return sessionVersion < sessionUpdateVersion; }
  /// Fails with a FormatError when the table is no JSON.
  void UpdateSessionData(LessonProgress::Session& session) const;
};

inline const AssetOf<MinigameIDUpdater> minigameIdUpdater("Minigame ID Updater");

}  // namespace TandrelBackend
