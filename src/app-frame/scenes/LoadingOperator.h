#pragma once

#include "engine/core/Component.h"
#include "foundation/ILoadable.h"
#include "foundation/collections/CollectionAsset.h"
#include "foundation/variables/GenericReference.h"

namespace Zelmor {

using LoadableSet = RuntimeSet<Ref<ILoadable>>;

/// Loads what a scene needs before it can go on, one thing after another, and tells how far it is.
class LoadingOperator : public Component {
 public:
  std::vector<Ref<ILoadable>> loadables;
  Ref<LoadableSet> loadableSet;         ///< More of them, which others add while the scene starts.
  bool clearLoadablesOnFinish = false;  ///< Empties the set.
  BoolReference shouldLoadOnStart;
  bool goesOnAfterFailure = false;  ///< Each failure is told, the rest is loaded, and `onFinished` comes too.

  Event<> onStarted;
  Event<float> onProgress;  ///< From 0 to 1; while something loads that tells its own progress, that.
  Event<std::string> onDescriptionUpdate;
  Event<> onFinished;
  Event<std::string> onFailedWithMessage;  ///< Comes in place of `onFinished`.

  int loadablesCount() const { return int(All().size()); }
  /// Ends well also when the loading fails.
  Task<> LoadLoadablesAsync() { return Load(this); }
  void LoadLoadables() { LoadLoadablesAsync(); }

 private:
  void OnFirstFrame() override {
    if (shouldLoadOnStart) LoadLoadables();
  }
  std::vector<Ref<ILoadable>> All() const;
  static Task<> Load(Ref<LoadingOperator> self);
};

/// How many things a set holds.
class LoadablesCount : public IntCustomVariable {
 public:
  Ref<LoadableSet> loadables;

  int GetValue() override { return int(loadables->items.size()); }
};

}  // namespace Zelmor
