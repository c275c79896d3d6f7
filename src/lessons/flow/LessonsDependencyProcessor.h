#pragma once

#include "app-frame/catalogue/AssetKey.h"
#include "foundation/collections/CollectionAsset.h"
#include "lessons/flow/LoadingScreenController.h"

namespace TandrelDatabase {
struct Lesson;
}
namespace Tandrel {
class LoadableAudioDirectory;
class LoadableVOXAudioEvent;
}  // namespace Tandrel

namespace Tandrel::Lessons {

/// The voices that one game wants fetched before its lesson begins. The game defines it under the name of its
/// selection: `AssetOf<MinigameAudioDependencySet> voices("WordSnap", ...)`.
using MinigameAudioDependencySet = GenericArray<Ref<LoadableVOXAudioEvent>>;

/// Loads a lesson's recordings one after another. One that fails to load doesn't hold up the lesson.
class LessonsDependencyProcessor : public ILoadingScreenControllerLoadable {
 public:
  /// Lists the recordings of this lesson, in place of those of the last one.
  void Process(const Lesson& lesson);

  int loadableCount() const override { return int(_voiceSets.size() + _narration.size()); }
  Routine Load(std::function<void(float)> onProgress) override;

 private:
  void AddMinigameAudioDependency(const std::string& selection);
  void AddNarration(const Ref<LoadableAudioDirectory>& directory, const std::vector<AssetKey>& keys);

  std::vector<Ref<MinigameAudioDependencySet>> _voiceSets;
  OrderedMap<Ref<LoadableAudioDirectory>, std::vector<AssetKey>> _narration;
};

}  // namespace Tandrel::Lessons
