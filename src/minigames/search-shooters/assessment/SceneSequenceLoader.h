#pragma once

#include "app-frame/scenes/SceneLoader.h"
#include "foundation/Names.h"

namespace Tandrel::ReadingAssessor {

/// Leads from one scene of a sequence to the next.
class SceneSequenceLoader : public Component {
 public:
  explicit SceneSequenceLoader(Ref<SceneLoaderSet> sceneLoaderSet) : _sceneLoaderSet(sceneLoaderSet) {}

  Event<> onEnded;  ///< In place of a scene after the last.

  /// From a scene that isn't of the sequence, the next is the first.
  void LoadNextScene();

 private:
  const Ref<SceneLoaderSet> _sceneLoaderSet;
};

}  // namespace Tandrel::ReadingAssessor
