#include "progress/MinigameIDUpdater.h"

#include "progress/LessonSession.h"

namespace TandrelBackend {

using NewIds = OrderedMap<std::string, std::string>;

static NewIds ReadTable(const std::string& text) {
  try {
    return JSONUtility::Extract<NewIds>(JSONNode::Parse(text)["minigame_id_update_directory"]);
  } catch (const Error&) {
    throw FormatError("Invalid Minigame Session Keys Update Directory JSON format!");
  }
}

void MinigameIDUpdater::UpdateSessionData(LessonProgress::Session& session) const {
  if (renamingTable.empty()) return;
  const NewIds newIds = ReadTable(renamingTable);

  auto& games = session.minigameSessionDirectory;
  for (const auto& [oldId, newId] : newIds) {
    if (oldId == newId || !games.Has(oldId)) continue;
    if (!games.Has(newId)) games.Add(newId, games.At(oldId));
    games.Remove(oldId);
  }
  for (LessonProgress::LessonHistory& entry : session.lessonHistoryLog) {
    if (const std::string* newId = newIds.Find(entry.minigameId)) entry.minigameId = *newId;
  }
  session.sessionVersion = sessionUpdateVersion;
}

}  // namespace TandrelBackend
