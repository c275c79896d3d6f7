#include "minigames/search-shooters/assessment/SceneSequenceLoader.h"
#include "engine/core/App.h"

namespace Tandrel::ReadingAssessor {

void SceneSequenceLoader::LoadNextScene() {
  const auto& loaders = _sceneLoaderSet->items;
  const auto active = std::ranges::find(loaders, App::Current().scenes.active(),
                                        [](const Ref<SceneLoader>& it) { return it->sceneInstance(); });
  const auto next = active == loaders.end() ? loaders.begin() : active + 1;
  if (next == loaders.end()) return onEnded();
  (*next)->LoadScene();
}

}  // namespace Tandrel::ReadingAssessor
